using Lumora.Data;
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>Asks for an interstitial when the player has been idle for a while. The shipped configuration allows none on the board.</summary>
public sealed class MergeIdleObserver : BaseGameObserver
{
    private const InterstitialAdsPlacement Placement = InterstitialAdsPlacement.merge_idle;

    private static readonly string PlacementName = Placement.GetName();

    /// <summary>Runs once after the board has opened. Only when it has ended does <see cref="_idleInterTimer"/> begin to measure idle time.</summary>
    private readonly Timer _idleSetupTimer = new();
    /// <summary>Measures for how long the player has not touched the board. When it ends, an interstitial is requested.</summary>
    private readonly Timer _idleInterTimer = new();

    private static InterstitialsConfig Config => GameConfig.GameSettings.InterstitialsConfig;

    protected override void Subscribe()
    {
        GameController.Grid.StateChanged += Restart;
        BaseToken.Click += Restart;
        BasePopup.OpenComplete += Stop;
        BasePopup.CloseComplete += Restart;
        BaseMessageBox.OpenComplete += Stop;
        BaseMessageBox.CloseComplete += Restart;
        BlockerManager.Shown += Stop;
        BlockerManager.Hidden += Restart;
        _idleSetupTimer.Elapsed += Restart;
        _idleInterTimer.Elapsed += OnIdle;
        _idleSetupTimer.StartTimer(TimeSpan.FromSeconds(Config.MergeIdleSetupTime));
    }

    protected override void Unsubscribe()
    {
        GameController.Grid.StateChanged -= Restart;
        BaseToken.Click -= Restart;
        BasePopup.OpenComplete -= Stop;
        BasePopup.CloseComplete -= Restart;
        BaseMessageBox.OpenComplete -= Stop;
        BaseMessageBox.CloseComplete -= Restart;
        BlockerManager.Shown -= Stop;
        BlockerManager.Hidden -= Restart;
        _idleSetupTimer.Elapsed -= Restart;
        _idleInterTimer.Elapsed -= OnIdle;
        _idleSetupTimer.Break();
        _idleInterTimer.Break();
    }

    private void Restart(object cause) => Restart();
    private void Stop(object cause) => Stop();

    private void Restart()
    {
        if (!_idleSetupTimer.IsElapsed || BasePopup.Top != null || BaseMessageBox.Top != null)
            return;
        _idleInterTimer.Break();
        _idleInterTimer.StartTimer(TimeSpan.FromSeconds(Config.MergeIdleTime));
    }

    private void Stop() => _idleInterTimer.Break();

    // When no ad is available, the timer starts again with the player's next move.
    private void OnIdle()
    {
        if (Pellkit.isInterstitialAvailable(PlacementName, 0))
            Show().Forget();
    }

    private async Task Show()
    {
        await AdsManager.ShowInterstitial(Placement).WaitAsync(GameController.WhileOpen);
        Restart();
    }
}
