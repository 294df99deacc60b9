namespace Lumora.Story;

/// <summary>Something that comes and goes, such as the light in a window. Its neighbours may just be dark.</summary>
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
