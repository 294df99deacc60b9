/*
 * Shows the product that ends ads with its price and contents, and runs its purchase. Opening
 * fills the texts and borrows one pooled view per slot; closing first stops the animations and
 * gives the views back only when it is complete. The button leads to Buy, which guards against
 * repeated taps and leaves the purchase, together with the top bar's changes, to
 * BuyUnderItsCounters. The list of slot views ties these steps together: it is filled on opening,
 * supplies the icon positions for the purchase, and is emptied on close.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Sells the end of interstitials. It may open while an overlay covers the screen, so its template lies in front of that.</summary>
public sealed class NoAdsMessageBox : MessageBox<NoAdsMessageBox.NoAdsPopupParam>
{
    public sealed class NoAdsPopupParam : PurchaseViewParam
    {
        public NoAdsProduct NoAdsProduct { get; init; } = null!;
        /// <summary>The former price that is crossed out, or an empty text for none.</summary>
        public string OldPrice { get; init; } = "";
    }

    private const float PunchDelay = 3, PriceBelowOld = -0.41f, ArtWithoutRewards = -3.08f, TagDistance = 1.3f;

    [Stored] private Image _discountBadge = null!, _rewardsOutline = null!;
    [Stored] private Text _discountText = null!, _rewardBonusText = null!, _priceText = null!, _oldPriceText = null!;
    [Stored] private HorizontalLayout _rewardsLayout = null!;
    [Stored] private Transform _tag = null!, _artContainer = null!, _rewardContainer = null!;
    /// <summary>The window for a product without contents. The tall window lies in the reward container.</summary>
    [Stored] private SceneObject _shortPanel = null!;
    [Stored] private ShinyButton _purchaseButton = null!;

    /// <summary>
    /// Views borrowed from ShopPool, in slot order. BuyUnderItsCounters relies on the views of
    /// currency slots being first.
    /// </summary>
    private readonly List<BundleItemSlotView> _slotViews = [];
    private float _depthBeforeCurtain;
    /// <summary>
    /// True from the tap until the purchase and the bar's return have ended. Meanwhile the back key
    /// and further taps do nothing.
    /// </summary>
    private bool _isBuying;

    /// <summary>Whether the box has opened in this run of the game.</summary>
    public static bool IsFirstShown { get; private set; }

    protected override bool BlurPopup => true;

    private NoAdsProduct Product => ViewParam.NoAdsProduct;

    public override void BackPressed()
    {
        if (!_isBuying)
            base.BackPressed();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Must be read here, before the first opening can overwrite Z with 0.
        _depthBeforeCurtain = Position.Z;
        _purchaseButton.Click += () => Buy().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Without an overlay behind it, the box steps back, because it would hide its own tooltips and flights.
        Position = Position with { Z = Fade.Overlay != null ? _depthBeforeCurtain : 0 };
        // Prices may arrive while the box is open, so ShowPrice runs now and again on the event.
        // OnCloseComplete removes the handler.
        PurchaseManager.PricesKnown += ShowPrice;
        _purchaseButton.StartPunch(PunchDelay);
        ShowPrice();
        ShowContents();
        _discountBadge.Object.SetActive(Product.DiscountValue > 0);
        _discountText.Value = $"{Product.DiscountValue}%\n<s=0.6>{Texts.Popup.SpecialOffer.Off}</s>";
        IsFirstShown = true;
        Analytics.TrackIapOffer(Product.Id, ViewParam.Reason);
    }

    protected override Task DoHide()
    {
        _purchaseButton.StopPunch();
        TooltipManager.DoHide();
        return base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        PurchaseManager.PricesKnown -= ShowPrice;
        // The views go back to the popup layer while they are still children of the layout;
        // otherwise the pool would hand them out on this box's layer.
        _rewardsLayout.Object.SetLayer(LayerHelper.Popup, withChildren: true);
        // The layout only lets go of the views, because the next line returns them to the pool.
        _rewardsLayout.Clear(release: false);
        _slotViews.ForEach(ShopPool.Release);
        _slotViews.Clear();
    }

    private void ShowPrice()
    {
        var isReduced = ViewParam.OldPrice.Length > 0;
        (_priceText.Value, _oldPriceText.Value) = (Product.Price, ViewParam.OldPrice);
        _oldPriceText.Object.SetActive(isReduced);
        _priceText.Transform.SetLocalPositionY(isReduced ? PriceBelowOld : 0);
    }

    private void ShowContents()
    {
        // Slots with amount 0 get no view. BuyUnderItsCounters drops the same currency slots, so
        // that views and slots still match.
        foreach (var slot in Product.GetSlots().Where(static slot => slot.Amount != 0))
        {
            var view = ShopPool.Get<BundleItemSlotView>(BundleItemSlotView.PoolKey)!;
            view.SetData(slot);
            _slotViews.Add(view);
            _rewardsLayout.Add(view);
            // The view is already counted, so the slots get 0.1, 0.2, 0.3 and so on.
            view.DoShow(0.1f * _slotViews.Count).Forget();
        }
        var hasContents = _slotViews.Count > 0;
        _rewardContainer.Object.SetActive(hasContents);
        _shortPanel.SetActive(!hasContents);
        _artContainer.SetLocalPositionY(hasContents ? 0 : ArtWithoutRewards);

        // The width is read after the slots were added, since it depends on them.
        var (width, hasBonus) = (_rewardsLayout.BackgroundWidth, !string.IsNullOrEmpty(Product.RewardBonus));
        _rewardsOutline.Size = _rewardsOutline.Size with { X = width };
        _rewardsOutline.Object.SetActive(hasBonus);
        // With a width of 4, the tag stands at 4 / 2 + 1.3 = 3.3.
        _tag.SetLocalPositionX(width / 2 + TagDistance).Object.SetActive(hasBonus);
        _rewardBonusText.Value = Product.RewardBonus;
        _rewardsLayout.Object.SetLayer(Object.Layer, withChildren: true);
    }

    private async Task Buy()
    {
        // The blocker does not cover the box's own layer, so a second tap must be ignored here.
        if (_isBuying || ViewState != ViewState.Opened)
            return;
        _isBuying = true;
        try
        {
            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            // A failed purchase leaves the box open. The state is checked again because the box
            // may have begun to close during the wait.
            if (await BuyUnderItsCounters(ViewParam) && ViewState == ViewState.Opened)
                Close();
        }
        finally
        {
            // Also runs after an exception, or the box would ignore the button and the back key
            // from then on.
            _isBuying = false;
        }
    }

    private async Task<bool> BuyUnderItsCounters(NoAdsPopupParam offer)
    {
        // The shown currencies are noted before the bar changes, to be restored at the end.
        var (product, bar, shown) = (offer.NoAdsProduct, MainTopBar.Instance!, MainTopBar.GetShowedCurrencies());
        product.CurrencySlots.RemoveAll(static slot => slot.Amount == 0);
        // With currency amounts 100, 0 and 50 there are two views and, after the removal, two
        // slots, so Take picks just the currency icons.
        Vector3[] icons = [.. _slotViews.Take(product.CurrencySlots.Count).Select(static view => view.IconPosition)];

        await bar.DoShow(LayerHelper.MessageBox, showSettings: false, showShop: false, showOffer: false, [.. product.CurrencySlots.Select(static slot => slot.Currency)]);
        // The bar is not hidden by the purchase, because it is set back to the page below, whether
        // or not the product was bought.
        var isBought = await product.Purchase(offer.Reason, icons, GamePlacement.NoAds, hideBarAfterPurchase: false);
        var hasShop = BasePage.TopPage is MainPage or MergePage;
        await bar.DoShow(LayerHelper.Page, showSettings: false, showShop: hasShop, showOffer: hasShop, shown);
        return isBought;
    }
}
