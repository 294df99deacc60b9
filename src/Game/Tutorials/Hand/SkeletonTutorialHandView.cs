namespace Lumora.Tutorials;

/// <summary>The drawn hand. Each of its clips ends; whoever waits for one that is replaced is cancelled.</summary>
public sealed class SkeletonTutorialHandView : Component
{
    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private string _init = "", _push = "", _release = "", _releaseAndHide = "", _fastHide = "";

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

    public Task DoAnimation(string animationName) => _skeleton.Play(animationName, Alive);
    public Task DoAnimation(string animationName, float mix) => _skeleton.State.SetAnimation(0, animationName, false).SetMix(mix).Completed(Alive);

    protected override void OnWake() => ForceHide();
}
