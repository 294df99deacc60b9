namespace Lumora.Merge;

/// <summary>A generator that never recharges. After its last charge it shrinks and leaves the board.</summary>
public sealed class TokenParentDisposable : GeneratorToken
{
    public DisposableParentConfig ParentConfig => (DisposableParentConfig)TokenConfig!;
    public DisposableParentTokenModifier Modifier { get; private set; } = null!;

    public override bool HasCharges => Modifier.ChargesLeft > 0;
    protected override bool IsParentSellAllowed => true;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (DisposableParentTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        UpdateGlow();
    }

    public override void OnSetupOnGrid()
    {
        base.OnSetupOnGrid();
        // The page may have closed before the empty generator had left.
        if (!HasCharges)
            Dispose();
    }

    public override void UpdateBoosters()
    {
        base.UpdateBoosters();
        UpdateGlow();
    }

    public override void ChargeSpent(bool hasFreeCharges)
    {
        if (!hasFreeCharges && --Modifier.ChargesLeft < 1)
            Dispose();
    }
}
