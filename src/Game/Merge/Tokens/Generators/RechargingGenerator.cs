using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// A generator that lasts. Run empty, it shows a countdown and then gets one batch of charges; from there it refills
/// silently, a batch for each cooldown, until it is full. Its deadlines are dates in the save, so time away counts.
/// </summary>
public abstract partial class RechargingGenerator : GeneratorToken, IRechargingToken, ITokenStateChanged, ITokenTimerUpdatable
{
    /// <summary>The mark at the corner, and the ring with it.</summary>
    [Stored] private Transform _indicator = null!;
    [Stored] private TokenTimerIndicator _timerIndicator = null!;

    private Tween? _punch, _fade;

    public event Action? StateChanged;

    public TokenTimerIndicator TimerIndicator => _timerIndicator;
    public Text? TimerTitleText { get; set; }

    protected IRechargingModifier State { get; private set; } = null!;

    /// <summary>The best generator of its kind that the player has is never the one to go.</summary>
    protected override bool IsParentSellAllowed =>
        base.IsParentSellAllowed && (DataManager.FindAll(Type, Level).Count > 1 || Level < DataManager.GetMaxUnlockedLevel(Type));

    public override void Init(TokenData tokenData, GameController gameController)
    {
        State = (IRechargingModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPause;
        _timerIndicator.FillAmount = 1;
        // This also sets a partly used generator refilling.
        State.RechargeTime = Countdown.Limit(State.RechargeTime, Cooldown);
        RecoverCharges();
        UpdateIndicator(false).Forget();
    }

    public override void UpdateBoosters()
    {
        base.UpdateBoosters();
        UpdateIndicator(true).Forget();
    }

    public override void RestartVfx() => UpdateIndicator(true).Forget();

    /// <summary>Glow or ring, as the charges are. Animated, it ends with the indicator's punch.</summary>
    public Task UpdateIndicator(bool animated)
    {
        UpdateGlow();
        _timerIndicator.SetVisibility(!HasCharges);
        if (!animated)
        {
            UpdateInfo();
            return Task.CompletedTask;
        }
        var earlier = _punch;
        var punch = _punch = _indicator.Change();
        earlier?.Kill();
        return punch.Ended(Alive);
    }

    public void UpdateTimerTitle(TimeSpan timeLeft)
    {
        if (TimerTitleText != null)
            TimerTitleText.Value = timeLeft.ToTimerText();
    }

    public override Task DoFade(float fade, Ease ease)
    {
        _fade?.Kill();
        _fade = Tween.Float(() => _indicator.Opacity, opacity => _indicator.Opacity = opacity, fade, BaseTokenView.FadeTime).With(ease).BindTo(this);
        return base.DoFade(fade, ease);
    }

    public override void SetAlpha(float value)
    {
        base.SetAlpha(value);
        _indicator.Opacity = value;
    }

    public override string ToolTip() =>
        $"{(HasCharges ? Texts.ToolTip.TapToCreate : Texts.ToolTip.SkipTimer)}\n{(HasUpgrade ? Texts.ToolTip.MergeWithSimilar : Texts.ToolTip.MaxLevel)}\n";

    public override void OnReleased()
    {
        StopListening();
        TimerTitleText = null;
        (_indicator.LocalScale, _indicator.Opacity) = (Vector3.One, 1);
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

    protected void RaiseStateChanged() => StateChanged.Raise();

    /// <summary>It can produce again, or no longer.</summary>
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
