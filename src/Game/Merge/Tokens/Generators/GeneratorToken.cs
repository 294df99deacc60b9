using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The base of all generators. Each product uses up a charge, and a generator with charges glows.</summary>
public abstract class GeneratorToken : Token, ITokenVfxStoppable
{
    private const int HalfBreaths = 6;

    [Stored] private GeneratorGlowView _glow = null!;

    private Tween? _breath;
    private int _halfBreaths;

    public abstract bool HasCharges { get; }
    public GeneratorGlowView Glow => _glow;

    protected bool IsBoosted => TokenData.AppliedBoosters.Count > 0;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        foreach (var child in (TokenConfig as IProducerConfig)?.ChildItems ?? [])
            gameController.OnTokenViewed(child.Item.Type, child.Item.Level);
    }

    /// <summary>Draws the generator's next product. Products that a lesson has chosen come first. Null when there is nothing to produce.</summary>
    public BaseTokenConfig? DrawProduct()
    {
        while (TakeQueuedProduct() is { } queued)
        {
            if (TokensConfig.GetConfig(queued.Type, queued.Level) is { } config)
                return config;
            Log.Warning($"[ParentMechanics] The queued product {queued} is not in the catalogue and is dropped.");
        }
        if (((IProducerConfig)TokenConfig!).GetRandom() is { } drawn && TokensConfig.GetNearestConfig(drawn.Type, drawn.Level) is { } product)
            return product;
        Log.Warning($"[ParentMechanics] {Type}:{Level} has nothing to give.");
        return null;
    }

    /// <summary>Takes a charge from the generator for a product that is about to appear on the board.</summary>
    public abstract void ChargeSpent(bool hasFreeCharges);

    public override string Info() => $"{base.Info()}\n{Texts.TokenInfoLabels.TapToSpawn}";

    public virtual void RestartVfx() => UpdateGlow();

    public void ForceStopVFX()
    {
        _glow.StopVfx();
        StopBreathing();
    }

    public override void OnReleased()
    {
        ForceStopVFX();
        base.OnReleased();
    }

    protected virtual BaseTokenData? TakeQueuedProduct() => null;
    protected override void OnWake() => _glow.CycleStarted += Breathe;

    protected void UpdateGlow()
    {
        if (DataManager.IsInStorage(TokenData))
            return;
        _glow.PlayBoosterVfx(IsBoosted);
        if (!IsBoosted)
            _glow.UpdateEnergyVfx(HasCharges);
    }

    // One tween goes on from round to round, so a resting board makes no garbage.
    private void Breathe()
    {
        if (_breath is { IsRunning: true })
            return;
        StopBreathing();
        _halfBreaths = 0;
        _breath = Icon.Transform.DOScaleXY(1.02f, _glow.ChargeCycleAnimationDuration / HalfBreaths).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo).OnLoop(OnHalfBreath);
    }

    private void OnHalfBreath()
    {
        if (++_halfBreaths % HalfBreaths == 0 && !_glow.IsCycling)
            StopBreathing();
    }

    private void StopBreathing()
    {
        _breath?.Kill();
        Icon.Transform.SetLocalScaleXY(1);
    }
}
