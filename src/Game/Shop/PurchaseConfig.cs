namespace Lumora.Shop;

/// <summary>What the shop sells, and how its currencies look.</summary>
public sealed class PurchaseConfig : JsonSingletonConfigAsset<PurchaseConfig>
{
    public sealed class CurrencyItemInfo
    {
        [field: Stored] public Sprite Icon { get; private set; } = null!;
        [field: Stored] public Color AmountOutlineColor { get; private set; }
    }

    [Stored] private SerializedDictionary<Currency, CurrencyItemInfo> _currencyItemInfos = [];

    public static Sprite GetCurrencySprite(Currency currency) => Instance._currencyItemInfos[currency].Icon;
    /// <summary>For amounts on dark or coloured ground.</summary>
    public static Color GetCurrencyOutlineColor(Currency currency) => Instance._currencyItemInfos[currency].AmountOutlineColor;

    /// <summary>Where the shop sells it.</summary>
    public static ShopCategoryType GetShopCategoryType(Currency currency) => currency switch
    {
        Currency.Bucks => ShopCategoryType.Bucks,
        Currency.Gems => ShopCategoryType.Gems,
        _ => ShopCategoryType.None,
    };
}
