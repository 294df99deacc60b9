namespace Lumora.Story;

/// <summary>Something that appears and disappears, such as the light in a window. Chance decides whether it begins lit or dark.</summary>
[Needs(typeof(FadeGroup))]
public sealed class BlinkingObject : Component
{
    [Stored] private float _duration = 2;

    protected override void OnStart()
    {
        var (group, first) = (Get<FadeGroup>()!, Chance.Range(0, 2));
        group.SetAlpha(first);
        group.Fade(1 - first, _duration, FadeElements.All).Loop(-1, LoopKind.Yoyo);
    }
}
