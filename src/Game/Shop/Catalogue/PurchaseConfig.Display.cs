using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Shop;

// The pictures and colours of the shop. They ship with the game, and no remote configuration changes them.
public sealed partial class PurchaseConfig
{
    public const string StandInIcon = "UI/circle";

    public sealed class ShopCategoryInfo
    {
        /// <summary>The text key of the category's heading.</summary>
        [field: Stored] public string Header { get; private set; } = "";
        [field: Stored] public string Description { get; private set; } = "";
        [field: Stored] public Sprite Icon { get; private set; } = null!;
        [field: Stored] public Color AmountOutlineColor { get; private set; }
    }

    public sealed class CurrencyItemInfo
    {
        [field: Stored] public Sprite Icon { get; private set; } = null!;
        [field: Stored] public Color AmountOutlineColor { get; private set; }
    }

    public sealed class TokenItemInfo
    {
        [Stored] private SerializedDictionary<int, Color> _textOutlineColors = [];

        /// <summary>The outlines of the token's amount, by the token's level.</summary>
        public SerializedDictionary<int, Color> TextOutlineColors => _textOutlineColors;
    }

    private static readonly Color StandInColor = new(0.3f, 0.3f, 0.3f, 1);
    private static readonly HashSet<Currency> ReportedAsMissing = [];

    [Stored, KeepOnOverwrite] private SerializedDictionary<ShopCategoryType, ShopCategoryInfo> _shopCategoryInfos = [];
    [Stored, KeepOnOverwrite] private SerializedDictionary<string, Sprite> _productIcons = [];
    [Stored, KeepOnOverwrite] private SerializedDictionary<Currency, CurrencyItemInfo> _currencyItemInfos = [];
    [Stored, KeepOnOverwrite] private SerializedDictionary<TokenType, TokenItemInfo> _tokenItemInfos = [];

    /// <summary>The icon of a product: for a pack by its sprite name, for other products by their id.</summary>
    public static Sprite? GetProductIcon(string name) => Instance._productIcons.TryGetValue(name, out var icon) ? icon : null;
    public static ShopCategoryInfo? GetShopCategoryInfo(ShopCategoryType category) => Instance._shopCategoryInfos.TryGetValue(category, out var info) ? info : null;

    /// <summary>The icon of a currency. It is a plain disc for one without a picture, and for an event's currency while no event runs.</summary>
    public static Sprite GetCurrencySprite(Currency currency)
    {
        var looks = currency is Currency.EventEnergy or Currency.EventExp ? AdditionalGridEventDataManager.CurrentContent : null;
        var ofEvent = currency == Currency.EventExp ? looks?.ExpIcon : looks?.EnergyDefaultSprite;
        var lacksItsEvent = currency is Currency.EventEnergy or Currency.EventExp && AdditionalGridEventDataManager.EventId.Length == 0;
        return ofEvent ?? (!lacksItsEvent && InfoOf(currency) is { } info ? info.Icon : Resources.Load<Sprite>(StandInIcon)!);
    }

    /// <summary>The outline for amounts of a currency, so that they can be read on dark or coloured ground.</summary>
    public static Color GetCurrencyOutlineColor(Currency currency) => InfoOf(currency)?.AmountOutlineColor ?? StandInColor;

    /// <summary>The outline for amounts of a token. Transparent if the token has none of its own.</summary>
    public static Color GetTokenOutlineColor(TokenType type, int level) =>
        Instance._tokenItemInfos.TryGetValue(type, out var info) && info.TextOutlineColors.TryGetValue(level, out var color) ? color : default;

    private static CurrencyItemInfo? InfoOf(Currency currency)
    {
        if (!Instance._currencyItemInfos.TryGetValue(currency, out var info) && ReportedAsMissing.Add(currency))
            Log.Warning($"[PurchaseConfig] {currency} has no icon and no colour");
        return info;
    }
}
