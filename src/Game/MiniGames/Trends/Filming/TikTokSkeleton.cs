namespace Lumora.MiniGames;

/// <summary>A figure of a trend video. It stands on the heroine's place, and its clips have the names of the videos.</summary>
public class TikTokSkeleton : Component
{
    private const string InitClip = "init";

    [Stored] private bool _useNoBlending;

    public SkeletonAnimation Skeleton => field ??= Get<SkeletonAnimation>()!;

    public void SetSkeletonDataAsset(SkeletonData data) => Skeleton.Data = data;

    /// <summary>The rest pose, in which it waits for its video. What its clips call out is heard from here on.</summary>
    public virtual void Init()
    {
        if (Skeleton.State.ContainsAnimation(InitClip))
            Skeleton.SetAnimation(0, InitClip, loop: false).SetMix(0);
        Skeleton.State.Event += VibrationManager.OnSkeletonAnimationEvent;
        Skeleton.State.Event += OnSkeletonEvent;
    }

    /// <summary>Done when the clip has ended, or at once when the figure does not have it.</summary>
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
