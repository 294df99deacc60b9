/*
 * Fills one set of cards with currency packs and another with limited slots, which are taken for a
 * video or a price. Setup renews the daily limits before it fills the cards. A click on a limited
 * slot runs Take, which waits for the payment, grants the goods and then updates the card if the
 * view is still in the same use.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>The category of energy or of boosters. It has the same slots every day, each with its limit.</summary>
public sealed class SpecialTokensShopCategoryView : BaseShopCategoryView
{
    [Stored] private CurrencyShopItem[] _currencyShopItems = [];
    [Stored] private LimitedTokenShopItem[] _items = [];

    public IEnumerable<LimitedTokenShopItem> Items => _items.Where(static item => item.Object.ActiveSelf);

    private SpecialTokensCategoryConfig? Config => ShopDataManager.GetSpecialTokens(CategoryType);

    public override void StopVfx()
    {
        Array.ForEach(_items, static item => item.StopShine());
        Array.ForEach(_currencyShopItems, static item => item.StopVfx());
    }

    protected override void OnWake()
    {
        foreach (var item in _items)
        {
            // Added on waking and not in Setup, which runs for each use from the pool and would
            // add the handlers again.
            item.InfoShown += OnInfoShown;
            item.Click += () => Take(item).Forget();
        }
    }

    protected override void Setup()
    {
        ShopDataManager.RenewDailyLimits(CategoryType);
        // Without a price list every refill would be free.
        var packs = ConstantsConfig.EnergyPurchasePrices.Length > 0 ? Config?.CurrencySlots : null;
        Fill(_currencyShopItems, packs ?? [], (item, pack, _) => item.Setup(Info, pack, PurchaseReason, playVfx: false));
        Fill(_items, Config?.Slots ?? [], (item, slot, index) => item.Setup(index, CategoryType, slot));
    }

    private async Task Take(LimitedTokenShopItem item)
    {
        // The card may be released or given another slot while the video runs, so what the player
        // clicked is kept from before the wait.
        var (slot, index, use) = (item.Data, item.Index, Alive);
        var isPaid = slot.IsAd ? await AdsManager.ShowRewardWithMessage(LimitedTokenShopItem.Video, item.Transform)
            : ShopPopup.TrySpend(item.Price, item.Currency, GamePlacement.ShopPopup_Boosters);
        // Granted before the check below, so that a player who has paid gets the goods even if the
        // shop has closed meanwhile.
        if (isPaid)
            LimitedTokenShopItem.Grant(CategoryType, index, slot);
        if (use.IsCancellationRequested)
            return;
        item.UpdateState();
        if (isPaid)
            item.PlayCollecting();
    }
}
