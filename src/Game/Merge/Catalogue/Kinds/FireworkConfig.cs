using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A firework, which makes an order easier: it lowers the level of a token that the order wants, or ticks that token off.</summary>
public sealed class FireworkConfig : SellableTokenConfig
{
    [Stored] private int _modeParam;
    [Stored] private bool _bubbleAdsRemove;

    /// <summary>The largest number of levels by which the firework lowers a token that an order wants.</summary>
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
