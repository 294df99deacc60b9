namespace Velmoran.UI;

/// <summary>The kinds of members that a fade includes. Settings store their numbers.</summary>
[Flags]
public enum FadeElements
{
    None = 0,
    Images = 2,
    Texts = 4,
    SpriteRenderers = 8,
    SkeletonAnimations = 16,
    FadeGroup = 32,
    ParticleSystems = 64,
    All = 255,
}

public static class FadeElementsExtensions
{
    /// <summary>Whether the two sets have a kind in common.</summary>
    public static bool Contains(this FadeElements target, FadeElements value) => (target & value) != 0;
}
