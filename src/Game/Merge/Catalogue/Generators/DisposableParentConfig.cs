namespace Lumora.Merge;

/// <summary>A generator that is tapped, and leaves the board with its last charge.</summary>
public sealed class DisposableParentConfig : BaseParentTokenConfig
{
    [Stored] private int _charges = 5;
    [Stored] private int _tokensOnTap = 1;
    [Stored] private BaseTokenData? _parent;

    public int Charges => _charges;
    public int TokensOnTap => _tokensOnTap;
    public override bool CanBeSold => base.CanBeSold || SellingPrice > 0;
    public override BaseTokenData? Parent => _parent;

    public override BaseTokenModifier GetModifier(string? customData) => new DisposableParentTokenModifier { ChargesLeft = _charges };
}
