namespace Lumora.Events;

/// <summary>The look of the butterfly event's entry on the order strip: an animated picture, and the time left.</summary>
public sealed class MergeCatchEventTaskSlotContent : Element
{
    private const float FlightTime = 0.2f;

    [Stored] private Text _timerText = null!;
    /// <summary>The container of everything that fades out when the event's entry leaves the order strip.</summary>
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private string _idleAnimationName = "", _actionAnimationName = "";
    [Stored] private float _width = 2.4f;

    private Tween? _hiding;

    /// <summary>Moves the event's entry off the order strip to the left, while it shrinks and fades out.</summary>
    public Tween Hide()
    {
        _hiding?.Kill();
        return _hiding = new Sequence()
            .Append(Transform.DOScaleXY(0.85f, 0.234f).With(Eases.InOutSine))
            .Append(Transform.DOScaleXY(1.07f, 0.134f).With(Eases.InOutSine))
            .Append(Transform.DOScaleXY(0.257f, FlightTime).With(Eases.InOutSine))
            .Join(Transform.MoveLocalXTo(Transform.LocalPosition.X - _width / 2, FlightTime).With(Eases.InOutSine))
            .Join(_fadeGroup.Fade(0, FlightTime, FadeElements.All).With(Eases.InOutSine))
            .BindTo(this);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowTimeLeft(MergeCatchEventManager.TimeLeft);
        MergeCatchEventManager.TimerTicked += ShowTimeLeft;
        TakeTurns().Forget();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MergeCatchEventManager.TimerTicked -= ShowTimeLeft;
    }

    // Both track entries are used again and again, so that a board at rest allocates nothing.
    private async Task TakeTurns()
    {
        var alive = Alive;
        var (idle, action) = (_animation.SetAnimation(0, _idleAnimationName, loop: false), (TrackEntry?)null);
        while (Object.Active)
        {
            if (!await idle.Ended(alive))
                return;
            action = action is null ? _animation.SetAnimation(0, _actionAnimationName, loop: false) : _animation.State.Repeat(action);
            if (!await action.Ended(alive))
                return;
            idle = _animation.State.Repeat(idle);
        }
    }

    private void ShowTimeLeft(TimeSpan timeLeft) => _timerText.Value = DateTimeConverter.ToStringAdvancedTimeFormat(timeLeft.TotalSeconds);
}
