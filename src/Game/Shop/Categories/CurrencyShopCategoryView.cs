/*
 * Shows the packs of one currency as cards and keeps a glare moving over them. Setup turns the
 * currency's pack ids into products, lets Fill hand them to the cards by index and builds an
 * endless sequence over the visible cards. That sequence is held in _itemsAnimation, so that
 * StopVfx can end it, also when the base class calls it on release.
 */
using Lumora.Data;

namespace Lumora.Shop;

/// <summary>The packs of one currency. A glare crosses one card after the other.</summary>
public sealed class CurrencyShopCategoryView : BaseShopCategoryView
{
    private const float ShortestGlarePause = 1.2f, LongestGlarePause = 3;

    [Stored] private Currency _currency;
    [Stored] private CurrencyShopItem[] _items = [];

    private Sequence? _itemsAnimation;

    public IEnumerable<CurrencyShopItem> Items => _items.Where(static item => item.Object.ActiveSelf);

    public static string[] GetPackIds(Currency currency) => currency == Currency.Bucks && ConstantsConfig.ReplaceBucksForDollarsWithBucksForGems
        ? PurchaseConfig.GetShopCurrencyForGemsIds(currency)
        : PurchaseConfig.GetShopCurrencyIds(currency);

    public override void StopVfx()
    {
        _itemsAnimation?.Kill();
        foreach (var item in _items)
            item.StopVfx();
    }

    public override void OnReleased()
    {
        base.OnReleased();
        foreach (var item in _items)
            item.FreePanel.Clear();
    }

    protected override void Setup()
    {
        // An id without a product stays in the list as null, so with ids A, B, C and no product
        // for B, the second card is hidden and C stays on the third.
        Fill(_items, GetPackIds(_currency).Select(FindPack), (item, pack, _) => item.Setup(Info, pack, PurchaseReason, playVfx: true));

        _itemsAnimation?.Kill();
        if (!Items.Any())
            return;
        _itemsAnimation = new();
        // The order and the pauses are drawn once, while the sequence is built, so the loop
        // repeats them.
        foreach (var item in Items.Shuffle())
            _itemsAnimation.Call(item.PlayGlareVfx).Interval(Chance.Range(ShortestGlarePause, LongestGlarePause));
        _itemsAnimation.Loop(-1).BindTo(this);
    }

    private static CurrencyPackProduct? FindPack(string id)
    {
        var pack = PurchaseManager.GetProduct<CurrencyPackProduct>(id);
        if (pack is null)
            Log.Warning($"[Shop] There is no pack \"{id}\".");
        // If two free packs have one id, only the first is counted, so the card shows that one.
        return pack is FreePackProduct free ? FreePacksManager.Add(free, isFlow: false).Product as FreePackProduct ?? free : pack;
    }
}
