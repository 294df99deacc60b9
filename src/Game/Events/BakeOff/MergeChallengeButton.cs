/*
 * SetData shows the remaining time and joins the static TimerTicked event, which then drives the
 * text until the button is released or destroyed.
 */
namespace Lumora.Events;

/// <summary>The bake-off's button at home. It appears some hours before the event begins and counts down to the start, then to the end.</summary>
public sealed class MergeChallengeButton : BaseEventButton, Velmoran.UI.IReleasable
{
    private ShownTime _shownTime;

    public void SetData(TimeSpan timeLeft)
    {
        // A reused button must not compare the new time with the one it showed before.
        _shownTime = default;
        SetTimerText(timeLeft);
        // Removing first keeps a single handler when SetData runs again without a release in
        // between.
        MergeChallengeDataManager.TimerTicked -= SetTimerText;
        MergeChallengeDataManager.TimerTicked += SetTimerText;
    }

    public void OnReleased()
    {
        MergeChallengeDataManager.TimerTicked -= SetTimerText;
        Hide();
    }

    protected override void OnClicked()
    {
        if (!MergeChallengeDataManager.IsEventBadgeAvailable)
            return;
        if (MergeChallengeDataManager.IsEventRunning)
            BasePopup.Open<MergeChallengeProgressPopup>(new MergeChallengeProgressPopup.Param());
        else
            BasePopup.Open<MergeChallengeComingSoonPopup>();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The static event would otherwise keep the destroyed button referenced and go on calling
        // it.
        MergeChallengeDataManager.TimerTicked -= SetTimerText;
    }

    private void SetTimerText(TimeSpan remainTime)
    {
        if (_shownTime.Changes(remainTime))
            TimerText.Value = remainTime.ToTimerText();
    }
}
