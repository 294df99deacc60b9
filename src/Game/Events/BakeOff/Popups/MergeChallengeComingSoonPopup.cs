namespace Lumora.Events;

/// <summary>Announces the bake-off before it begins. When it begins, the popup with the player's progress replaces this one.</summary>
public sealed class MergeChallengeComingSoonPopup : Popup
{
    [Stored] private SkeletonAnimation _characterAnimation = null!;
    [Stored] private Text _eventTitleText = null!, _characterSpeechText = null!, _timerText = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        (_eventTitleText.Value, _characterSpeechText.Value) = (MergeChallengeConfig.GlobalParams.Title, MergeChallengeConfig.GlobalParams.ComingSoonText);
        OnTimerTicked(MergeChallengeDataManager.TimeLeft);
        MergeChallengeDataManager.TimerTicked += OnTimerTicked;
        _characterAnimation.Enter();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        GiveWay().Forget();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        MergeChallengeDataManager.TimerTicked -= OnTimerTicked;
    }

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();

    // The event may begin while this popup is still opening.
    private async Task GiveWay()
    {
        await Wait.Until(() => MergeChallengeDataManager.IsEventRunning && ViewState == ViewState.Opened, Alive);
        PopupManager.Open<MergeChallengeProgressPopup>(new MergeChallengeProgressPopup.Param(), closeLast: true);
    }
}
