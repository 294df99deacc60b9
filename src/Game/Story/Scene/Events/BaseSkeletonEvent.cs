namespace Lumora.Story;

/// <summary>Reacts when a clip of the figure beside it calls out a name, as a staging's order "event" lets it.</summary>
[Needs(typeof(SkeletonAnimation))]
public abstract class BaseSkeletonEvent : Component
{
    [Stored] private string _event = "";

    protected SkeletonAnimation Skeleton { get; private set; } = null!;

    protected override void OnWake()
    {
        Skeleton = Get<SkeletonAnimation>()!;
        Skeleton.State.Event += HandleEvent;
    }

    protected abstract void OnEvent();

    private void HandleEvent(TrackEntry entry, ClipEvent called)
    {
        if (called.Name == _event)
            OnEvent();
    }
}
