namespace Lumora.Story;

/// <summary>The script of the slowest lift in town. Its shaft passes by, and stands still where the lift stops.</summary>
public sealed class EpisodeScene_2_3 : DefaultEpisodeScene
{
    private const float Arrives = 3.5f, Leaves = 7, GetsStuck = 8;

    [Stored] private BaseScroller _elevatorScroller = null!;
    [Stored] private Vector2 _liftSpeed = new(0, -5);

    public override void InitObjects(int stageIndex)
    {
        base.InitObjects(stageIndex);
        _elevatorScroller.SetSpeed(_liftSpeed);
    }

    public override Task Intro1()
    {
        CallAtTheFloor();
        return base.Intro1();
    }

    // The replay shows the way up once more.
    public override void PreRestart1()
    {
        _elevatorScroller.SetSpeed(_liftSpeed);
        CallAtTheFloor();
        base.PreRestart1();
    }

    public override Task ActionR1(Action? action)
    {
        EpisodeDelayedCall(GetsStuck, Stop);
        return base.ActionR1(action);
    }

    protected override void UpdateTimeScale()
    {
        base.UpdateTimeScale();
        _elevatorScroller.SetCurrentTimeScale(TimeScale);
    }

    private void CallAtTheFloor()
    {
        EpisodeDelayedCall(Arrives, Stop);
        EpisodeDelayedCall(Leaves, () => _elevatorScroller.TweenSpeed(_liftSpeed, 1).With(Eases.InSine));
    }

    private void Stop() => _elevatorScroller.TweenSpeed(Vector2.Zero, 0.5f).With(Eases.OutBack);
}
