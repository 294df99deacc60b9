/*
 * Shows the time left until the bake-off's next tick updates it, and opens a popup that fits the
 * event's phase. SetData subscribes to a static event, so both release and destruction must
 * unsubscribe, or the event would keep calling this button.
 */
namespace Lumora.Events;

/// <summary>The bake-off at home. It stands there some hours before it begins.</summary>
public sealed class MergeChallengeButton : ListElement, IClickable, Velmoran.UI.IReleasable, IHomeButton
{
    [Stored] private Text _timerText = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private ShownTime _shownTime;

    public void SetData(TimeSpan timeLeft)
    {
        _shownTime = default;
        SetTimerText(timeLeft);
        // Removing first keeps one subscription when SetData runs again without a release;
        // removing an absent handler does nothing.
        MergeChallengeDataManager.TimerTicked -= SetTimerText;
        MergeChallengeDataManager.TimerTicked += SetTimerText;
    }

    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);

    public void OnReleased()
    {
        MergeChallengeDataManager.TimerTicked -= SetTimerText;
        Hide();
    }

    public void OnClick()
    {
        if (!MergeChallengeDataManager.IsEventBadgeAvailable)
            return;
        // An available badge does not mean a started event: before the start, the click leads to
        // the coming-soon popup.
        if (MergeChallengeDataManager.IsEventStarted)
            BasePopup.Open<MergeChallengeProgressPopup>();
        else
            BasePopup.Open<MergeChallengeComingSoonPopup>();
    }

    protected override void OnDestroy() => MergeChallengeDataManager.TimerTicked -= SetTimerText;

    private void SetTimerText(TimeSpan remainTime)
    {
        if (_shownTime.Changes(remainTime))
            _timerText.Value = remainTime.ToTimerText();
    }
}
