namespace Lumora.Shop;

/// <summary>The catalogue: all that the shop sells, and the shop's tables. The <see cref="PurchaseManager"/> finds a product by its id.</summary>
public sealed partial class PurchaseConfig : JsonSingletonConfigAsset<PurchaseConfig>
{
    public sealed class CurrencyCategoryIds
    {
        [Stored] private string[] _ids = [];

        public IEnumerable<string> Ids => _ids;
    }

    public sealed class ShopCategoryConfig
    {
        [Stored] private ShopCategoryType[] _categoryTypes = [];

        public bool IsValidCategory(ShopCategoryType type) => _categoryTypes.Contains(type);
    }

    /// <summary>The settings for the flow popup's offers to a player who lacks bucks: a video and a pack.</summary>
    public sealed class FlowPopupSlotsParam : IRewardSlotsParams
    {
        [Stored] private int _minAdsReward;
        [Stored] private int _maxAdsReward;
        [Stored] private int _dailyAdRewardsCount;
        [Stored] private string _adTimer = "00:00:00";
        [Stored] private string _preferablePaidLotId = "";

        [field: Stored] public string Id { get; set; } = "";
        [field: Stored] public Currency Currency { get; set; }
        public int DailyAdRewardsCount => _dailyAdRewardsCount;
        public TimeSpan AdTimer => IRewardSlotsParams.ParseTimer(_adTimer);
        public string PreferablePaidLotId => _preferablePaidLotId;

        public int GetRewardAmount(int currencyLack) => CurrencyPackProduct.ScaleAdReward(currencyLack <= _minAdsReward ? _minAdsReward : _maxAdsReward);
    }

    [Stored] private List<Product> _products = [];
    [Stored] private List<LootBoxShopCategoryConfig> _lootBoxShopCategories = [];
    [Stored] private TokensSaleConfig _tokensShopSale = new();
    [Stored] private FlowPopupSlotsParam _flowPopupSlotsParams = new();
    [Stored] private SerializedDictionary<Currency, CurrencyCategoryIds> _shopCurrencyIds = [];
    [Stored] private SerializedDictionary<Currency, CurrencyCategoryIds> _shopCurrencyForGemsIds = [];
    [Stored] private SerializedDictionary<string, ShopCategoryConfig> _categoryConfigs = [];
    [Stored] private SerializedDictionary<ShopCategoryType, SpecialTokensCategoryConfig> _specialTokensCategory = [];
    [Stored] private PiggyBankConfig _piggyBankConfig = new();
    [Stored] private WelcomeBackConfig _welcomeBackConfig = new();

    public static IReadOnlyList<Product> Products => Instance._products;
    public static TokensSaleConfig TokensSaleConfig => Instance._tokensShopSale;
    public static SerializedDictionary<ShopCategoryType, SpecialTokensCategoryConfig> SpecialTokensConfig => Instance._specialTokensCategory;
    public static FlowPopupSlotsParam FlowPopupSlotsParams => Instance._flowPopupSlotsParams;
    /// <summary>The shop's categories for each board, by the board's id.</summary>
    public static SerializedDictionary<string, ShopCategoryConfig> CategoryConfigs => Instance._categoryConfigs;
    public static PiggyBankConfig PiggyBankConfig => Instance._piggyBankConfig;
    public static WelcomeBackConfig WelcomeBackConfig => Instance._welcomeBackConfig;

    public static BattlePassTokenProduct? BattlePassTokenProduct { get; private set; }
    public static BattlePassTokenProduct? BattlePassCoolTokenProduct { get; private set; }
    public static NoAdsProduct? NoAdsProduct => Products.OfType<NoAdsProduct>().FirstOrDefault();
    public static List<NoAdsProduct> NoAdsProducts => [.. Products.OfType<NoAdsProduct>()];
    public static List<AdditionalGridEventTicketProduct> AdditionalGridEventTicketProducts => [.. Products.OfType<AdditionalGridEventTicketProduct>()];

    /// <summary>Finds the two tickets of the Lantern Club in the catalogue.</summary>
    public static void Init()
    {
        BattlePassTokenProduct = Get<BattlePassTokenProduct>().FirstOrDefault(static ticket => !ticket.HasExtraParent);
        BattlePassCoolTokenProduct = Get<BattlePassTokenProduct>().FirstOrDefault(static ticket => ticket.HasExtraParent);
    }

    /// <summary>All products of exactly this class: bundles, for example, without offers and gifts. Each call walks the whole catalogue.</summary>
    public static IEnumerable<T> Get<T>() where T : Product => Products.Where(static product => product.GetType() == typeof(T)).Cast<T>();

    /// <summary>Removes the first product of this class or a derived one, for this run of the game.</summary>
    public static void Remove<T>() where T : Product
    {
        if (Products.OfType<T>().FirstOrDefault() is { } first)
            Instance._products.Remove(first);
    }

    public static void RemoveAll<T>() where T : Product => Instance._products.RemoveAll(static product => product is T);

    /// <summary>The ids of the packs of a currency that cost money.</summary>
    public static string[] GetShopCurrencyIds(Currency currency) => IdsOf(currency, Instance._shopCurrencyIds);
    public static string[] GetShopCurrencyForGemsIds(Currency currency) => IdsOf(currency, Instance._shopCurrencyForGemsIds);

    public static LootBoxShopCategoryConfig? GetLootBoxShopCategoryConfig(ShopCategoryType category) =>
        Instance._lootBoxShopCategories.Find(config => config.Category == category);

    /// <summary>The category in which the shop sells a currency.</summary>
    public static ShopCategoryType GetShopCategoryType(Currency currency) => currency switch
    {
        Currency.Bucks => ShopCategoryType.Bucks,
        Currency.Gems => ShopCategoryType.Gems,
        _ => ShopCategoryType.None,
    };

    private static string[] IdsOf(Currency currency, SerializedDictionary<Currency, CurrencyCategoryIds> table) =>
        table.TryGetValue(currency, out var packs) ? [.. packs.Ids] : throw new ArgumentException($"The shop has no such packs of {currency}", nameof(currency));
}
