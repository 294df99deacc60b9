using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>Makes an order easier.</summary>
public sealed class FireworkConfig : SellableTokenConfig
{
    [Stored] private int _modeParam;
    [Stored] private bool _bubbleAdsRemove;

    /// <summary>By how many levels at most a target is lowered.</summary>
    public int ModeParam => _modeParam;
    public override bool CanBeSold => true;
    public override bool BubbleAdsRemove => _bubbleAdsRemove;

    protected override Currency UndoCurrency => SellingCurrencyType;

    public override BaseTokenModifier GetModifier(string? customData) => new FireworkTokenModifier();
    public override string Description() => ToolTip();

    public override string ToolTip() => Type switch
    {
        TokenType.LevelDownFirework => Texts.ToolTip.LevelDownFirework,
        TokenType.CheckmarkFirework => Texts.ToolTip.CheckmarkFirework,
        _ => "",
    };
}
