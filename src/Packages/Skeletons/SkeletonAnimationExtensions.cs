using Engine;

namespace Velmoran;

/// <summary>Plays the clips of a figure and waits for them.</summary>
public static class SkeletonAnimationExtensions
{
    /// <summary>
    /// Plays a clip once on track 0. The task ends inside the frame that completes the clip, or as cancelled when
    /// another clip replaces it. Cancelling the wait leaves the clip playing, and it plays even with an ended token.
    /// </summary>
    public static Task Play(this SkeletonAnimation target, string clip, CancellationToken cancellationToken = default) =>
        target.State.SetAnimation(0, clip, false).Completed(cancellationToken);

    /// <summary>
    /// Waits until the clip completes the next time, which is checked once a frame. The wait is cancelled when its token ends or another clip
    /// replaces this one. A clip that plays once and has ended already never completes again.
    /// </summary>
    public static Task AwaitForComplete(this TrackEntry track, CancellationToken cancellationToken = default)
    {
        var completed = false;
        track.CompleteOnce += _ => completed = true;
        return WaitFor(track, () => completed, cancellationToken);
    }

    /// <summary>Waits for the next completion of the clip on a track. An empty track has nothing to wait for.</summary>
    public static Task AwaitForComplete(this AnimationState state, int trackIndex = 0, CancellationToken cancellationToken = default) =>
        state.GetCurrent(trackIndex)?.AwaitForComplete(cancellationToken) ?? Task.CompletedTask;

    /// <summary>Waits until the clip that is now on the track raises the event.</summary>
    public static Task AwaitForEvent(this AnimationState state, string eventName, int trackIndex = 0, CancellationToken cancellationToken = default)
    {
        if (state.GetCurrent(trackIndex) is not { } track)
            return Task.CompletedTask;
        var heard = false;
        track.Event += (_, e) => heard |= e.Name == eventName;
        return WaitFor(track, () => heard, cancellationToken);
    }

    /// <summary>Calls back at every completion of the clip. A loop completes at the end of each round.</summary>
    public static TrackEntry OnComplete(this TrackEntry track, Action? onComplete)
    {
        track.Complete += _ => onComplete?.Invoke();
        return track;
    }

    public static TrackEntry SetMix(this TrackEntry track, float mix)
    {
        track.MixDuration = mix;
        return track;
    }

    public static void SetAlpha(this SkeletonAnimation animation, float a) =>
        animation.Skeleton.Color = animation.Skeleton.Color with { A = a };

    public static bool ContainsAnimation(this AnimationState? state, string? animation) =>
        !string.IsNullOrWhiteSpace(animation) && state?.Data.FindClip(animation) is not null;

    private static async Task WaitFor(TrackEntry track, Func<bool> happened, CancellationToken token)
    {
        await Wait.Until(() => happened() || !track.IsCurrent, token);
        if (!happened())
            throw new OperationCanceledException($"{track.Clip.Name} was replaced");
    }
}
