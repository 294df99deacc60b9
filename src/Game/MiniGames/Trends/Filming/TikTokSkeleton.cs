namespace Lumora.MiniGames;

/// <summary>A figure in a trend video. It stands where Nola stands, and its clips are named after the videos.</summary>
public class TikTokSkeleton : Component
{
    private const string InitClip = "init";

    [Stored] private bool _useNoBlending;

    public SkeletonAnimation Skeleton => field ??= Get<SkeletonAnimation>()!;

    public void SetSkeletonDataAsset(SkeletonData data) => Skeleton.Data = data;

    /// <summary>Puts the figure into its rest pose, and begins to handle the events of its clips.</summary>
    public virtual void Init()
    {
        if (Skeleton.State.ContainsAnimation(InitClip))
            Skeleton.SetAnimation(0, InitClip, loop: false).SetMix(0);
        Skeleton.State.Event += VibrationManager.OnSkeletonAnimationEvent;
        Skeleton.State.Event += OnSkeletonEvent;
    }

    /// <summary>Plays the clip of a video. The task ends with the clip, or at once if the figure does not have it.</summary>
    public Task PlayAnimation(string clip) => PlaySafeAnimation(clip, _useNoBlending);

    protected virtual void OnSkeletonEvent(TrackEntry entry, ClipEvent animationEvent) { }

    protected Task PlaySafeAnimation(string clip, bool noMix)
    {
        if (!Skeleton.State.ContainsAnimation(clip))
            return Task.CompletedTask;
        var entry = Skeleton.SetAnimation(0, clip, loop: false);
        if (noMix)
            entry.SetMix(0);
        return entry.Ended(Alive);
    }
}
