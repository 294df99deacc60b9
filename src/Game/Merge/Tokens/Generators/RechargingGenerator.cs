using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// A generator that gets new charges with time. When it is empty, it shows a countdown to its next charges. After that it refills without showing it,
/// until it is full. Waits go on while the game is closed.
/// </summary>
public abstract partial class RechargingGenerator : LastingGenerator, IRechargingToken, ITokenTimerUpdatable
{
    [Stored] private TokenTimerIndicator _timerIndicator = null!;

    public TokenTimerIndicator TimerIndicator => _timerIndicator;
    public Text? TimerTitleText { get; set; }

    protected IRechargingModifier State { get; private set; } = null!;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        State = (IRechargingModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPause;
        _timerIndicator.FillAmount = 1;
        // This also sets a deadline for a partly used generator, so that it refills.
        State.RechargeTime = Countdown.Limit(State.RechargeTime, Cooldown);
        RecoverCharges();
        UpdateIndicator(false).Forget();
    }

    public override string ToolTip() =>
        $"{(HasCharges ? Texts.ToolTip.TapToCreate : Texts.ToolTip.SkipTimer)}\n{(HasUpgrade ? Texts.ToolTip.MergeWithSimilar : Texts.ToolTip.MaxLevel)}\n";

    public override void OnReleased()
    {
        StopListening();
        TimerTitleText = null;
        base.OnReleased();
    }

    protected override BaseTokenData? TakeQueuedProduct() => State.ConsumeNextCustom();

    protected override void OnWake()
    {
        base.OnWake();
        _timer.Tick += OnVisibleTick;
        _silentTimer.Tick += OnSilentTick;
    }

    protected override void OnDestroy() => StopListening();

    protected override void ShowEmpty(bool isEmpty) => _timerIndicator.SetVisibility(isEmpty);

    /// <summary>Updates the generator's look and tells listeners when it can produce again, or no longer can.</summary>
    protected void ShowChange()
    {
        UpdateIndicator(true).Forget();
        UpdateInfo();
        RaiseStateChanged();
    }

    private void StopListening()
    {
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPause;
        BreakTimers();
    }

    private void OnApplicationPause(bool isPaused)
    {
        BreakTimers();
        if (!isPaused && !IsAdsInProgress)
            RecoverCharges();
    }
}
