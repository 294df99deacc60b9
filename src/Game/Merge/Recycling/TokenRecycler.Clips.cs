namespace Lumora.Merge;

// The recycler's animation. Body and door play on one track, the eyes on another.
public sealed partial class TokenRecycler
{
    private const int BodyTrack = 0, EyesTrack = 1, Blink = 3;
    private const string ThrowClip = "TakeOutside";

    [Stored] private SkeletonAnimation _animation = null!;

    private Tween? _eyesSequence;
    private bool _isDoorOpened;

    public bool OpenInProgress { get; private set; }

    /// <summary>
    /// Plays the idle animation of the recycler's body. If the recycler is just throwing something, that animation is played to its end first.
    /// </summary>
    public void PlayIdleAnimation()
    {
        if (_animation.State.GetCurrent(BodyTrack)?.Clip.Name == ThrowClip)
            _animation.State.AddAnimation(BodyTrack, "Idle", loop: false);
        else
            PlayBody("Idle");
        PlayEyesLoopAnimation();
    }

    public void PlayLoopAnimation()
    {
        PlayBody("IdleAction", loop: true);
        PlayEyesLoopAnimation();
    }

    public void PlayOpenDoorAnimation()
    {
        if (OpenInProgress)
            return;
        _animation.State.ClearTrack(BodyTrack);
        PlayBody("TakeInsideOpenDoor").OnComplete(() => OpenInProgress = false);
        _isDoorOpened = OpenInProgress = true;
    }

    public void PlayCloseDoorAnimation(bool playLoop)
    {
        if (!_isDoorOpened)
            return;
        PlayBody("TakeInsideCloseDoor").OnComplete(() =>
        {
            if (playLoop && HasClimbed)
                PlayLoopAnimation();
        });
    }

    public void PlaySpawnAnimation() => PlayBody(ThrowClip);

    public void PlayEyesAnimation(int index) => _animation.SetAnimation(EyesTrack, $"Eye{index}", loop: false);

    public void PlayEyesLoopAnimation()
    {
        _eyesSequence?.Kill();
        _eyesSequence = new Sequence()
            .Interval(10).Call(() => PlayEyesAnimation(Chance.Range(1, Blink)))
            .Interval(3).Call(() => PlayEyesAnimation(Blink))
            .Loop(-1).BindTo(this);
    }

    public void StopAnimations()
    {
        _eyesSequence?.Kill();
        _animation.State.ClearTracks();
        PlayBody("Idle");
        PlayEyesAnimation(Blink);
    }

    // Every clip except the opening one leaves the door shut.
    private TrackEntry PlayBody(string clip, bool loop = false)
    {
        _isDoorOpened = OpenInProgress = false;
        return _animation.SetAnimation(BodyTrack, clip, loop);
    }
}
