namespace Lumora.Events;

/// <summary>The button at home of an event whose look is part of the game.</summary>
public abstract class BaseEventButton : ListElement, IClickable, IHomeButton
{
    [Stored] private Text _timerText = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private Timer? _timer;
    private ShownTime _shownTime;

    protected Text TimerText => _timerText;

    /// <param name="timer">The button follows this one alone.</param>
    public virtual void SetData(Timer? timer)
    {
        Leave();
        _timer = timer;
        _shownTime = default;
        if (timer == null)
            return;
        timer.Tick += OnTimerTicked;
        OnTimerTicked(timer.TimeLeft);
    }

    public void Show() => _animation.Show();
    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);
    public void OnClick() => OnClicked();

    protected abstract void OnClicked();
    protected override void OnDestroy() => Leave();

    private void OnTimerTicked(TimeSpan left)
    {
        if (_shownTime.Changes(left))
            _timerText.Value = left.TrimMilliseconds().ToTimerText();
    }

    private void Leave() => _timer?.Tick -= OnTimerTicked;
}
