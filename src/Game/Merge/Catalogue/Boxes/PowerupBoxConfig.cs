namespace Lumora.Merge;

/// <summary>A box that gives tokens without having to be opened first. Each token is drawn when it comes out.</summary>
public sealed class PowerupBoxConfig : BaseTokenConfig
{
    [Stored] private ChildItem[] _childItems = [];
    [Stored] private int _charges;
    [Stored] private bool _bubbleAdsRemove;

    public ChildItem[] ChildItems => _childItems;
    public int Charges => _charges;
    public override bool BubbleAdsRemove => _bubbleAdsRemove;

    public BaseTokenData? GetRandom() => _childItems.Draw(static child => child.Weight)?.Item;

    public override bool TryApplyUndo() => true;
    public override BaseTokenModifier GetModifier(string? customData) => new PowerupBoxTokenModifier { ChargesLeft = _charges };
}
