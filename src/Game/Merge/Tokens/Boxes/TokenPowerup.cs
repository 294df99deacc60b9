/*
 * Keeps a power-up box's remaining charges in its modifier and lists placed boxes in a static set
 * shared by all of them. OnSetupOnGrid adds the box and announces it, and OnReleased or OnDestroy
 * takes it out. DrawProduct only picks a product and leaves the charges alone, so the caller has
 * to report the use through ChargeSpent.
 */
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A power-up box, which needs no opening. It fills the cells around it when it is placed, and leaves with its last charge.</summary>
public sealed class TokenPowerup : AnimatedToken, IFreeProducer
{
    public static event Action<TokenPowerup>? StaticAddedOnGrid;

    /// <summary>All power-up boxes that are on the board now.</summary>
    public static HashSet<TokenPowerup> ActiveSet { get; } = [];

    public PowerupBoxConfig PowerupBoxConfig => (PowerupBoxConfig)TokenConfig!;
    public PowerupBoxTokenModifier Modifier { get; private set; } = null!;
    public bool HasCharges => Modifier.ChargesLeft > 0;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (PowerupBoxTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
    }

    public override void OnSetupOnGrid()
    {
        base.OnSetupOnGrid();
        if (!HasCharges)
            Dispose();
        ActiveSet.Add(this);
        StaticAddedOnGrid.Raise(this);
    }

    public BaseTokenConfig? DrawProduct()
    {
        // A null from either the draw or the catalogue lookup ends in the warning below, so
        // callers must handle null.
        if (PowerupBoxConfig.GetRandom() is { } drawn && TokensConfig.GetNearestConfig(drawn.Type, drawn.Level) is { } product)
            return product;
        Log.Warning($"[TokenPowerup] {Type}:{Level} has nothing to give.");
        return null;
    }

    public void ChargeSpent()
    {
        // The count drops before the test: from 2 it goes to 1 and the box stays, from 1 to 0 and
        // it leaves.
        if (--Modifier.ChargesLeft < 1)
            Dispose();
    }

    public override string ToolTip() => $"{Texts.ToolTip.TapTo(Texts.ToolTip.GetSomeEnergy)}\n{base.ToolTip()}";

    public override void OnReleased()
    {
        ActiveSet.Remove(this);
        base.OnReleased();
    }

    protected override void OnDestroy() => ActiveSet.Remove(this);
}
