namespace Lumora.Story;

/// <summary>Reacts to an event in the clips of the figure beside it, such as a staging's order "event" raises.</summary>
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
