namespace Lumora.Tutorials;

/// <summary>The drawn hand. Each of its clips ends; whoever waits for one that is replaced is cancelled.</summary>
public sealed class SkeletonTutorialHandView : Component
{
    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private string _init = "", _push = "", _release = "", _releaseAndHide = "", _fastHide = "";

    private TrackEntry? _pushing, _leaving;

    public float PushTime => DurationOf(_push);
    public float HideTime => DurationOf(_releaseAndHide);

    /// <summary>Out of sight at once.</summary>
    public void ForceHide()
    {
        _skeleton.State.SetAnimation(0, _init, false).MixDuration = 0;
        _skeleton.Update(0);
    }

    /// <summary>Comes into view and presses.</summary>
    public Task Push() => DoAnimation(_push, 0);
    public new Task Release() => DoAnimation(_release);
    public Task ReleaseAndHide() => DoAnimation(_releaseAndHide);

    /// <summary>Done also when the hand has been sent elsewhere meanwhile.</summary>
    public Task FastHide() => _skeleton.State.SetAnimation(0, _fastHide, false).Ended(Alive).DoneWith(Alive);

    /// <summary>These two make no garbage, for loops that go on while nobody plays.</summary>
    public void PushAgain() => (_pushing = Again(_pushing, _push)).MixDuration = 0;
    public void HideAgain() => _leaving = Again(_leaving, _releaseAndHide);

    public Task DoAnimation(string animationName) => _skeleton.Play(animationName, Alive);
    public Task DoAnimation(string animationName, float mix) => _skeleton.State.SetAnimation(0, animationName, false).SetMix(mix).Completed(Alive);

    protected override void OnWake() => ForceHide();

    private float DurationOf(string clip) => _skeleton.State.Data.FindClip(clip)!.Duration;
    private TrackEntry Again(TrackEntry? last, string clip) => last is null ? _skeleton.State.SetAnimation(0, clip, false) : _skeleton.State.Repeat(last);
}
