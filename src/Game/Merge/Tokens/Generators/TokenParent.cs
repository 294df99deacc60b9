using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The generator that is tapped. Run empty, it shows a countdown and then gets one batch of charges; from there it
/// refills silently, a batch for each cooldown, until it is full. Its deadlines are dates in the save, so time away counts.
/// </summary>
public sealed partial class TokenParent : GeneratorToken, IRechargingToken, ITokenStateChanged, ITokenTimerUpdatable, ITokenBoostable
{
    /// <summary>The mark at the corner, and the ring with it.</summary>
    [Stored] private Transform _indicator = null!;
    [Stored] private TokenTimerIndicator _timerIndicator = null!;

    private Tween? _punch, _fade;

    public event Action? StateChanged;
    public static event Action<TokenParent>? StaticInit;

    public ParentConfig ParentConfig => (ParentConfig)TokenConfig!;
    public ParentTokenModifier Modifier { get; private set; } = null!;
    public TokenTimerIndicator TimerIndicator => _timerIndicator;
    public Text? TimerTitleText { get; set; }

    public override bool HasCharges => TokenData.AppliedBoosters.Exists(static b => b.Type == TokenType.Battery) || (Modifier.ChargesLeft > 0 && !IsPausing);

    /// <summary>The best generator of its kind that the player has is never the one to go.</summary>
    protected override bool IsParentSellAllowed =>
        base.IsParentSellAllowed && (DataManager.FindAll(Type, Level).Count > 1 || Level < DataManager.GetMaxUnlockedLevel(Type));

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (ParentTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPause;
        _timerIndicator.FillAmount = 1;
        LimitDeadlines();
        RecoverCharges();
        UpdateIndicator(false).Forget();
        StaticInit.Raise(this);
    }

    public override void UpdateBoosters()
    {
        base.UpdateBoosters();
        UpdateIndicator(true).Forget();
    }

    public void UpdateBoostersVFX()
    {
        Glow.PlayBoosterVfx(IsBoosted);
        if (IsBoosted)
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

    protected override void OnWake()
    {
        base.OnWake();
        _timer.Tick += OnVisibleTick;
        _silentTimer.Tick += OnSilentTick;
        _localTimer.Tick += OnLocalTick;
    }

    protected override void OnDestroy() => StopListening();

    private void StopListening()
    {
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPause;
        BreakTimers();
    }

    private void OnApplicationPause(bool isPaused)
    {
        BreakTimers();
        if (!isPaused && !_isAdsInProgress)
            RecoverCharges();
    }
}
