namespace Lumora.Events;

/// <summary>The look of an event's button at home: a medallion with the time left.</summary>
public class BaseEventButtonContent : Component, IHomeButton, Velmoran.UI.IReleasable
{
    [Stored] private Text _timerText = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private Timer? _timer;
    private ShownTime _shownTime;

    public void SetData(Timer timer)
    {
        Leave();
        _timer = timer;
        _shownTime = default;
        SetTimerText(timer.TimeLeft);
        timer.Tick += SetTimerText;
    }

    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);

    public void OnReleased()
    {
        Hide();
        Leave();
    }

    protected override void OnDestroy() => Leave();

    private void SetTimerText(TimeSpan remainTime)
    {
        if (_shownTime.Changes(remainTime))
            _timerText.Value = remainTime.ToTimerText();
    }

    private void Leave()
    {
        if (_timer != null)
            _timer.Tick -= SetTimerText;
        _timer = null;
    }
}
