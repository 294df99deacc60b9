/*
 * Fills a recycled row with either skin views or item slots. The two kinds come from different
 * pools, so OnReleased has to hand each view back to the pool it was taken from.
 */
namespace Lumora.Shop;

/// <summary>One row of an offer's contents. It comes from the <see cref="Recycler"/>.</summary>
public sealed class SpecialOfferRewardsPanel : ListElement, Velmoran.UI.IReleasable
{
    /// <summary>The delay from one of the goods to the next, in seconds.</summary>
    private const float Stagger = 0.08f;

    [Stored] private HorizontalLayout _layout = null!;

    public HorizontalLayout Layout => _layout;

    public void ShowLooks(IEnumerable<BundleProduct.SkinSlot> looks)
    {
        foreach (var look in looks)
        {
            var view = Recycler.Get<SkinItemSlotView>()!;
            _layout.Add(view);
            view.SetData(look).Forget();
        }
    }

    public List<BundleItemSlotView> ShowGoods(IEnumerable<BundleProduct.ItemSlot> goods)
    {
        foreach (var (i, slot) in goods.Index())
        {
            var view = ShopPool.Get<BundleItemSlotView>(BundleItemSlotView.PoolKey)!;
            _layout.Add(view);
            view.SetData(slot);
            // The delay grows with the index, so the first item appears at once and the fourth
            // after 3 × 0.08 = 0.24 seconds.
            view.DoShow(i * Stagger).Forget();
        }
        return [.. _layout.Elements.OfType<BundleItemSlotView>()];
    }

    public void OnReleased()
    {
        foreach (var view in _layout.Elements)
            if (view is BundleItemSlotView)
                ShopPool.Release(view);
            else
                Recycler.Release(view);
        // The views are already back in their pools, so the layout only forgets them; releasing
        // here as well would return each one twice.
        _layout.Clear(release: false);
    }
}
