namespace Lumora.Tutorials;

/// <summary>The animated hand. Whoever awaits a clip that another one replaces is cancelled.</summary>
public sealed class SkeletonTutorialHandView : Component
{
    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private string _init = "", _push = "", _release = "", _releaseAndHide = "", _fastHide = "";

    private TrackEntry? _pushing, _leaving;

    public float PushTime => DurationOf(_push);
    public float HideTime => DurationOf(_releaseAndHide);

    /// <summary>Hides the hand at once, without an animation.</summary>
    public void ForceHide()
    {
        _skeleton.State.SetAnimation(0, _init, false).MixDuration = 0;
        _skeleton.Update(0);
    }

    /// <summary>Shows the hand and lets it press.</summary>
    public Task Push() => DoAnimation(_push, 0);
    public new Task Release() => DoAnimation(_release);
    public Task ReleaseAndHide() => DoAnimation(_releaseAndHide);

    /// <summary>Hides the hand quickly. The task also ends when another clip replaces this one.</summary>
    public Task FastHide() => _skeleton.State.SetAnimation(0, _fastHide, false).Ended(Alive).DoneWith(Alive);

    /// <summary>Presses once more without allocating memory, for loops that go on for a long time.</summary>
    public void PushAgain() => (_pushing = Again(_pushing, _push)).MixDuration = 0;
    public void HideAgain() => _leaving = Again(_leaving, _releaseAndHide);

    public Task DoAnimation(string animationName) => _skeleton.Play(animationName, Alive);
    public Task DoAnimation(string animationName, float mix) => _skeleton.State.SetAnimation(0, animationName, false).SetMix(mix).Completed(Alive);

    protected override void OnWake() => ForceHide();

    private float DurationOf(string clip) => _skeleton.State.Data.FindClip(clip)!.Duration;
    private TrackEntry Again(TrackEntry? last, string clip) => last is null ? _skeleton.State.SetAnimation(0, clip, false) : _skeleton.State.Repeat(last);
}
