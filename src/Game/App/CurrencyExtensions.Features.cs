using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;

namespace Lumora;

// Extensions of currencies that need features. The others stand in Basics.
public static partial class CurrencyExtensions
{
    /// <summary>Returns the kind of token that pays this currency when it is collected on the board.</summary>
    public static TokenType GetTokenType(this Currency currency) => currency switch
    {
        Currency.Bucks => TokenType.Bucks,
        Currency.Gems => TokenType.Gems,
        Currency.Stars => TokenType.Stars,
        Currency.Energy => TokenType.Energy,
        Currency.EventEnergy => TokenType.EventEnergy,
        Currency.Likes or Currency.Cups => throw new ArgumentException($"There is no token type for {currency} currency"),
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    /// <summary>Returns the explanation that tells the player how this currency is earned.</summary>
    public static FlowPopupConfig.FlowType GetFlowType(this Currency currency) => currency switch
    {
        Currency.Bucks => FlowPopupConfig.FlowType.Bucks,
        Currency.Stars => FlowPopupConfig.FlowType.Stars,
        Currency.Likes => FlowPopupConfig.FlowType.Level,
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    public static Sprite Sprite(this Currency currency) => PurchaseConfig.GetCurrencySprite(currency);
    public static Color OutlineColor(this Currency currency) => PurchaseConfig.GetCurrencyOutlineColor(currency);
}
