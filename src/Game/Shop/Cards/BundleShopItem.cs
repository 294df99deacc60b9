/*
 * Shows one bundle at a time and sells it on a tap. Setup first clears the previous bundle, then
 * arms the offer report, subscribes to price updates and borrows a slot view for each item of the
 * contents. Clear gives the views back and ends the subscription. Buy reads the same views to
 * learn where the currency icons are.
 */
namespace Lumora.Shop;

/// <summary>The card of a bundle, with its title, its contents and its price.</summary>
public sealed class BundleShopItem : Component
{
    [Stored] private Text _title = null!, _price = null!;
    [Stored] private BaseButton _button = null!;
    [Stored] private HorizontalLayout _tokensLayout = null!;
    /// <summary>The width of the row of contents, in units of the world. A longer row shrinks.</summary>
    [Stored] private float _rowWidth;
    [Stored] private ParticleSystem _glowVfx = null!;
    [Stored] private OfferSighting _sighting = null!;

    private readonly List<BundleSlotView> _slotViews = [];
    private PurchaseReason _purchaseReason = null!;

    public BundleProduct Product { get; private set; } = null!;
    public BaseButton Button => _button;

    public void Setup(BundleProduct product, PurchaseReason purchaseReason)
    {
        Clear();
        (Product, _purchaseReason) = (product, purchaseReason);
        _sighting.Expect(product, purchaseReason);
        // Clear has just removed this handler, so setting the card up again still leaves a single
        // subscription.
        PurchaseManager.PricesKnown += ShowPrice;
        _title.Value = product.Title;
        ShowPrice();
        foreach (var slot in product.GetSlots())
        {
            var view = ShopPool.Get<BundleSlotView>(BundleSlotView.PoolKey)!;
            view.Set(slot);
            _slotViews.Add(view);
            _tokensLayout.Add(view);
        }
        // Each width brings one gap along, and the last gap is taken off again: widths 2 and 3
        // with a space of 1 make 6.
        _tokensLayout.Transform.Fit(_slotViews.Sum(view => view.Width + _tokensLayout.Space) - _tokensLayout.Space, _rowWidth);
    }

    public void StopVfx() => _glowVfx.Stop(clear: true);

    public void Clear()
    {
        PurchaseManager.PricesKnown -= ShowPrice;
        _sighting.Forget();
        // The layout only lets go of the views here, because the pool takes them back in the next
        // step.
        _tokensLayout.Clear(release: false);
        _slotViews.ForEach(ShopPool.Release);
        _slotViews.Clear();
    }

    protected override void OnWake() => _button.Click += () => Buy().Forget();
    protected override void OnEnable() => _glowVfx.Play();
    protected override void OnDestroy() => PurchaseManager.PricesKnown -= ShowPrice;

    private void ShowPrice() => _price.Value = Product.Price;

    private async Task Buy()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // The views stand in the order of GetSlots, so the first ones are the currency icons only
        // as long as GetSlots lists the currency slots first.
        Vector3[] icons = [.. _slotViews.Take(Product.CurrencySlots.Count).Select(static view => view.CurrencyIconPosition)];
        if (await Product.Purchase(_purchaseReason, icons, GamePlacement.ShopPopup_Bundles, hideBarAfterPurchase: false))
            PurchaseDataManager.OnBundleBought();
    }
}
