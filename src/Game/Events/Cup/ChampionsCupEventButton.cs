/*
 * Shows the time left in the cup's season and chooses what a tap opens. Between OnReceived and
 * OnReleased the manager's static events drive the countdown, while each tap reads the manager's
 * state afresh.
 */
namespace Lumora.Events;

/// <summary>The cup's button at home, which is there all year. Between two seasons it shows no countdown.</summary>
public sealed class ChampionsCupEventButton : BaseEventButton, Velmoran.UI.IReceivable, Velmoran.UI.IReleasable
{
    [Stored] private Image _timerBackgroundImage = null!;

    public override void SetData(Timer? timer)
    {
        // False for null as well as for a timer that has not started, so the base class gets null
        // in both cases.
        var isTimed = timer is { IsStarted: true };
        _timerBackgroundImage.Enabled = isTimed;
        TimerText.Object.SetActive(isTimed);
        base.SetData(isTimed ? timer : null);
    }

    public void OnReceived()
    {
        ChampionsCupEventManager.EventStarted += OnEventStarted;
        ChampionsCupEventManager.EventCompleted += OnEventCompleted;
    }

    public void OnReleased()
    {
        ChampionsCupEventManager.EventStarted -= OnEventStarted;
        ChampionsCupEventManager.EventCompleted -= OnEventCompleted;
        SetData(null);
    }

    protected override void OnClicked()
    {
        // A fetch clears IsRunning and IsJoiningDenied, so loading is caught first. After a failed
        // fetch both stay false, and a tap may open nothing until a retry.
        if (!ChampionsCupEventManager.IsUnlocked || ChampionsCupEventManager.IsLoading)
            BasePopup.Open<ChampionsCupEventInfoPopup>();
        else if (ChampionsCupEventManager.IsJoiningDenied)
            BasePopup.Open<ChampionsCupEventSeasonStartPopup>();
        else if (ChampionsCupEventEndAction.IsActiveAction())
            ChampionsCupEventEndAction.PerformStatic().Forget();
        else if (ChampionsCupEventManager.IsRunning)
            BasePopup.Open<ChampionsCupEventLeaderboardPopup>();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The static events would otherwise keep the destroyed button referenced. Removing a
        // handler twice does no harm.
        ChampionsCupEventManager.EventStarted -= OnEventStarted;
        ChampionsCupEventManager.EventCompleted -= OnEventCompleted;
    }

    private void OnEventStarted() => SetData(ChampionsCupEventManager.Timer);
    private void OnEventCompleted() => SetData(null);
}
