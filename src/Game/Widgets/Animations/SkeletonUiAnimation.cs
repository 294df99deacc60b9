namespace Lumora;

public sealed class SkeletonUiParams
{
    [Stored] private string _animation = "";
    [Stored] private string _idle = "";
    [Stored] private float _delay;
    [Stored] private bool _waitAnimation;

    public string Animation => _animation;
    public string Idle => _idle;
    public float Delay => _delay;
    /// <summary>Whether the task completes only when the clip has ended.</summary>
    public bool WaitAnimation => _waitAnimation;
}

/// <summary>Shows and hides a skeleton with its own clips, and plays an idle clip while it is shown.</summary>
[Needs(typeof(SkeletonAnimation))]
public sealed class SkeletonUiAnimation : BaseUiAnimation
{
    [Stored] private SkeletonUiParams _showParams = new();
    [Stored] private SkeletonUiParams _hideParams = new();

    private SkeletonAnimation? _skeleton;

    private AnimationState State => (_skeleton != null ? _skeleton : _skeleton = Get<SkeletonAnimation>()!).State;

    public override void Show() => Idle();

    /// <summary>Plays the clip for hiding to its end. Unlike in other animations, the final state does not come at once.</summary>
    public override void Hide() => State.SetAnimation(0, _hideParams.Animation, false);

    public override Task DoShow(float delay) => After(delay + _showParams.Delay, alive =>
        Played(State.SetAnimation(0, _showParams.Animation, false).SetMix(0).OnComplete(Idle), _showParams, alive));

    public override Task DoHide(float delay) => After(delay + _hideParams.Delay, alive =>
        Played(State.SetAnimation(0, _hideParams.Animation, false), _hideParams, alive));

    private void Idle() => State.SetAnimation(0, _showParams.Idle, true).SetMix(0);

    // The task also completes if another clip replaces this one.
    private static Task Played(TrackEntry clip, SkeletonUiParams settings, CancellationToken alive) =>
        settings.WaitAnimation ? clip.Ended(alive) : Task.CompletedTask;
}
