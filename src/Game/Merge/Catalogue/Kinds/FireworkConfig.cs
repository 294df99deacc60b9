using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A firework, which makes an order easier.</summary>
public sealed class FireworkConfig : SellableTokenConfig
{
    [Stored] private int _modeParam;
    [Stored] private bool _bubbleAdsRemove;

    /// <summary>The most levels by which the firework lowers a target of the order.</summary>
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
