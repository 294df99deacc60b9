/*
 * Sells chests whose price depends on how many the player has already bought. Setup reads the
 * config, clears old purchase counts and fills the cards, while Buy takes the payment, records the
 * purchase and shows the same card again with its new count. The index ties together the card, the
 * config's slot and the saved count.
 */
namespace Lumora.Shop;

/// <summary>The category of chests. They cost more with each purchase, until the player has bought none for a while.</summary>
public sealed class LootBoxesShopCategoryView : BaseShopCategoryView
{
    public const string PoolKey = "ShopCategoryView [LootBoxes]";

    [Stored] private LootBoxShopItem[] _items = [];

    private LootBoxShopCategoryConfig? _config;

    public override void StopVfx() => Array.ForEach(_items, static item => item.StopShine());

    protected override void OnWake()
    {
        foreach (var item in _items)
        {
            item.InfoShown += OnInfoShown;
            item.Click += () => Buy(item);
        }
    }

    protected override void Setup()
    {
        _config = PurchaseConfig.GetLootBoxShopCategoryConfig(CategoryType);
        // With a reset of 3600 seconds, a purchase at 10:00 counts until 11:00. Without saved data
        // the comparison with null is false, and nothing is reset.
        if (_config is not null && ShopDataManager.GetPurchaseData(CategoryType)?.LastPurchaseTime.AddSeconds(_config.PriceResetSeconds) <= Clock.Now)
            ShopDataManager.ResetCategoryData(CategoryType);
        // A locked slot becomes null instead of dropping out, so the later chests keep the index
        // under which their purchases are counted.
        Fill(_items, _config?.Slots.Select(static slot => LootBoxShopItem.IsUnlocked(slot.UnlockConditions) ? slot : null) ?? [], Show);
    }

    private void Show(LootBoxShopItem item, LootBoxShopCategoryConfig.Slot slot, int index) => item.Setup(index, slot, ShopDataManager.GetPurchasedAmount(CategoryType, index));

    private void Buy(LootBoxShopItem item)
    {
        if (!ShopPopup.TrySpend(item.Price, item.Currency, GamePlacement.ShopPopup_LootBoxes))
            return;
        ShopDataManager.ItemPurchased(CategoryType, item.Index);
        item.Purchase();
        Show(item, _config!.Slots[item.Index], item.Index);
    }
}
