using Lumora.Online;

namespace Lumora.Merge;

/// <summary>The generator that produces when it is tapped. It takes boosters, and may pause after each tap.</summary>
public sealed class TokenParent : RechargingGenerator, ITokenBoostable
{
    private static readonly DateTime NoPause = DateTime.MinValue;

    private readonly Timer _localTimer = new();

    public static event Action<TokenParent>? StaticInit;
    /// <summary>Raised when a tapped generator has no charges left and begins to recharge.</summary>
    public static event Action<TokenParent>? StaticRechargeStarted;

    public ParentConfig ParentConfig => (ParentConfig)TokenConfig!;
    public ParentTokenModifier Modifier => (ParentTokenModifier)State;

    public override bool HasCharges => TokenData.AppliedBoosters.Exists(static b => b.Type == TokenType.Battery) || (Modifier.ChargesLeft > 0 && !IsPausing);
    public override TimeSpan TimeLeft => IsPausing ? Modifier.LocalRechargeTime - Clock.UtcNow : base.TimeLeft;

    protected override TimeSpan Cooldown => TimeSpan.FromSeconds(ParentConfig.GlobalCooldown);
    protected override int Batch => ParentConfig.Charges;
    protected override int MaxCharges => ParentConfig.MaxCharges;
    protected override bool CanRecharge => IsRechargeTaught;
    protected override RewardAdsPlacement SkipVideo => RewardAdsPlacement.merge_parent_timer_skip;
    protected override int[] SkipPrices => ParentConfig.GlobalSkipPrices;
    protected override bool[] AdsSkips => ParentConfig.AdsSkips;
    protected override int RestingSkipPrice => _localTimer.IsStarted ? Countdown.Price(_localTimer.TimeLeft, LocalCooldown, ParentConfig.LocalSkipPrice) : base.RestingSkipPrice;

    private TimeSpan LocalCooldown => TimeSpan.FromSeconds(Math.Max(0, ParentConfig.LocalCoolDown));
    private bool IsPausing => Modifier.ChargesLeft > 0 && Clock.UtcNow < Modifier.LocalRechargeTime;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        StaticInit.Raise(this);
    }

    public override void ChargeSpent(bool hasFreeCharges) => SpendCharge(hasFreeCharges).Forget();

    /// <summary>
    /// Ends the wait after the player has paid to skip it. An empty generator gets the charges of one recharge. One that only pauses after a tap can
    /// go on with the charges it has.
    /// </summary>
    public override void SkipTimer(bool fromAds)
    {
        CountSkip();
        Modifier.LocalRechargeTime = NoPause;
        if (Modifier.ChargesLeft <= 0)
            AddBatch();
        else
            StartSilentCountdown();
        ShowChange();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _localTimer.Tick += OnLocalTick;
    }

    protected override void OnRecovered(bool isCredited)
    {
        // The wait is limited to one pause, in case the device's clock was set back.
        if (Modifier.LocalRechargeTime > Clock.UtcNow + LocalCooldown)
            Modifier.LocalRechargeTime = Clock.UtcNow + LocalCooldown;
        UpdateIndicator(false).Forget();
        if (IsPausing)
            StartLocalCountdown();
        else if (!isCredited)
            RaiseStateChanged();
    }

    protected override void Recharge()
    {
        Modifier.LocalRechargeTime = NoPause;
        base.Recharge();
    }

    protected override void BreakTimers()
    {
        base.BreakTimers();
        _localTimer.Break();
    }

    private async Task SpendCharge(bool isFree)
    {
        if (!isFree && --Modifier.ChargesLeft <= 0)
            await RunEmpty();
        else if (!IsCountingDown && LocalCooldown > TimeSpan.Zero)
            PauseAfterTap();
        RaiseStateChanged();
    }

    private async Task RunEmpty()
    {
        SetRechargeTime();
        await UpdateIndicator(true);
        // The player may have skipped the recharge during the animation.
        if (Modifier.ChargesLeft > 0)
            return;
        if (CanRecharge && Clock.UtcNow >= Modifier.RechargeTime)
            Recharge();
        else
            StartVisibleCountdown();
        StaticRechargeStarted.Raise(this);
    }

    private void PauseAfterTap()
    {
        Modifier.LocalRechargeTime = Clock.UtcNow + LocalCooldown;
        _localTimer.Break();
        StartLocalCountdown();
        UpdateIndicator(true).Forget();
        UpdateInfo();
    }

    private void StartLocalCountdown()
    {
        if (_localTimer.IsStarted)
            return;
        TimerIndicator.FillAmount = Countdown.Share(TimeLeft, LocalCooldown);
        _localTimer.StartTimer(Modifier.LocalRechargeTime - Clock.UtcNow);
    }

    private void OnLocalTick(TimeSpan timeLeft)
    {
        if (IsCountingDown)
            return;
        if (timeLeft <= TimeSpan.Zero)
        {
            Modifier.LocalRechargeTime = NoPause;
            ShowChange();
        }
        ShowTimeLeft(timeLeft, LocalCooldown);
    }
}
