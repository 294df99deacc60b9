/*
 * Shows the event's remaining time, refreshed by the manager's static TimerTicked event. SetData
 * writes the given time, then subscribes. OnReleased and OnDestroy both unsubscribe, since the
 * static event would otherwise keep a discarded badge referenced and called.
 */
namespace Lumora.Events;

/// <summary>The look of the event's button at home.</summary>
public class BaseAdditionalGridEventBadgeContent : Component, IHomeButton, Velmoran.UI.IReleasable
{
    [Stored] private Text _timerText = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private ShownTime _shownTime;

    public void SetData(TimeSpan timeLeft)
    {
        _shownTime = default;
        SetTimerText(timeLeft);
        // Removing first keeps a repeated SetData from subscribing twice; without a subscription
        // it does nothing.
        AdditionalGridEventDataManager.TimerTicked -= SetTimerText;
        AdditionalGridEventDataManager.TimerTicked += SetTimerText;
    }

    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);

    public void OnReleased()
    {
        AdditionalGridEventDataManager.TimerTicked -= SetTimerText;
        Hide();
    }

    protected override void OnDestroy() => AdditionalGridEventDataManager.TimerTicked -= SetTimerText;

    private void SetTimerText(TimeSpan timeLeft)
    {
        if (_shownTime.Changes(timeLeft))
            _timerText.Value = timeLeft.ToTimerText();
    }
}
