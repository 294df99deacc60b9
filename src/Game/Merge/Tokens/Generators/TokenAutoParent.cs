using Lumora.Online;

namespace Lumora.Merge;

/// <summary>The generator that fills the cells around it by itself, without energy.</summary>
public sealed class TokenAutoParent : RechargingGenerator, IFreeProducer
{
    /// <summary>
    /// Raised when an automatic generator has got charges at the end of a visible countdown or by a skip, so that it produces at once.
    /// </summary>
    public static event Action<TokenAutoParent>? StaticChargesChanged;
    public static event Action<TokenAutoParent>? StaticInit, StaticAddedOnGrid;
    /// <summary>Raised when an automatic generator has no charges left and begins to recharge.</summary>
    public static event Action<TokenAutoParent>? StaticRechargeStarted;

    /// <summary>All automatic generators that are on the board now.</summary>
    public static HashSet<TokenAutoParent> ActiveSet { get; } = [];

    public AutoParentConfig ParentConfig => (AutoParentConfig)TokenConfig!;
    public AutoParentTokenModifier Modifier => (AutoParentTokenModifier)State;

    public override bool HasCharges => Modifier.ChargesLeft > 0;

    protected override TimeSpan Cooldown => TimeSpan.FromSeconds(Math.Max(1, ParentConfig.CoolDown));
    protected override int Batch => ParentConfig.RestoreAmount;
    protected override int MaxCharges => ParentConfig.Storage;
    protected override RewardAdsPlacement SkipVideo => RewardAdsPlacement.merge_autoparent_timer_skip;
    protected override int[] SkipPrices => ParentConfig.SkipPrices;
    protected override bool[] AdsSkips => ParentConfig.AdsSkips;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        StaticInit.Raise(this);
    }

    public override void OnSetupOnGrid()
    {
        base.OnSetupOnGrid();
        ActiveSet.Add(this);
        StaticAddedOnGrid.Raise(this);
    }

    public override void ChargeSpent(bool hasFreeCharges)
    {
        if (!hasFreeCharges)
            ChargeSpent();
    }

    public void ChargeSpent()
    {
        if (--Modifier.ChargesLeft < 1)
        {
            SetRechargeTime();
            UpdateIndicator(true).Forget();
            StartVisibleCountdown();
            StaticRechargeStarted.Raise(this);
        }
        RaiseStateChanged();
    }

    /// <summary>
    /// Ends the wait after the player has paid to skip it. The generator gets all charges of one recharge, even if that is more than it can usually
    /// hold.
    /// </summary>
    public override void SkipTimer(bool fromAds)
    {
        CountSkip();
        Modifier.ChargesLeft = 0;
        AddBatch();
        Modifier.ChargesLeft = Batch;
        ShowChange();
        StaticChargesChanged.Raise(this);
    }

    public override void OnReleased()
    {
        ActiveSet.Remove(this);
        base.OnReleased();
    }

    protected override void OnRecovered(bool isCredited)
    {
        if (isCredited)
            StaticChargesChanged.Raise(this);
    }

    protected override void Recharge()
    {
        base.Recharge();
        StaticChargesChanged.Raise(this);
    }

    protected override void OnDestroy()
    {
        ActiveSet.Remove(this);
        base.OnDestroy();
    }
}
