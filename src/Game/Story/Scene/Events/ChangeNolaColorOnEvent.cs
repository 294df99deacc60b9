namespace Lumora.Story;

/// <summary>Gives Nola's skin, lips and brows one colour at the event "color" of her clips. Black makes her a silhouette.</summary>
[Needs(typeof(NolaStageAnimation))]
public sealed class ChangeNolaColorOnEvent : Component
{
    public const string ColorEvent = "color";

    [Stored] private Color _color = Color.Black;

    private NolaStageAnimation Nola => field ??= Get<NolaStageAnimation>()!;

    public void SetNolaColors(Color color) => FaceColors.All(color).Paint(Nola.Skeleton);

    protected override void OnStart() => Nola.SkeletonEvent += OnNolaEvent;

    private void OnNolaEvent(string eventName)
    {
        if (eventName == ColorEvent)
            SetNolaColors(_color);
    }
}
