namespace Lumora.Shop;

/// <summary>The category of plain bundles. Offers, gifts and the end of ads are sold elsewhere.</summary>
public sealed class BundleShopCategoryView : BaseShopCategoryView
{
    [Stored] private BundleShopItem[] _items = [];

    public override void StopVfx() => Array.ForEach(_items, static item => item.StopVfx());

    public override void OnReleased()
    {
        base.OnReleased();
        BundleTokenSlotView.InfoShown -= OnInfoShown;
        Array.ForEach(_items, static item => item.Clear());
    }

    protected override void Setup()
    {
        BundleTokenSlotView.InfoShown += OnInfoShown;
        Fill(_items, PurchaseConfig.Get<BundleProduct>(), (item, bundle, _) => item.Setup(bundle, PurchaseReason));
    }
}
