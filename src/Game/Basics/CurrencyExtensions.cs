using Lumora.Meta;
using Lumora.Shop;

namespace Lumora;

public static class CurrencyExtensions
{
    public static CurrencyCategory GetCategory(this Currency currency) => currency switch
    {
        Currency.Gems => CurrencyCategory.Hard,
        Currency.Bucks => CurrencyCategory.Soft,
        >= Currency.Stars and <= Currency.BPPoint => CurrencyCategory.None,
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    /// <summary>Which explanation tells how it is earned.</summary>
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
