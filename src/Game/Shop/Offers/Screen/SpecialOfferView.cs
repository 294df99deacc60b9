/*
 * Shows an offer's price, time left, contents and cover, and runs its purchase. SetData subscribes
 * to the price and timer events and fills the card at once, while the cover loads in the
 * background and is announced through CoverLoaded. Owners attach their handlers before they call
 * SetData. OnReleased undoes all of this and drops those handlers, so the next owner of the
 * recycled card starts with none. Loading and buying both outlast an await, so they check the
 * Alive token taken beforehand before they touch the card again.
 */
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>The card of one offer, which also sells it. It comes from the <see cref="Recycler"/>.</summary>
public sealed class SpecialOfferView : ListElement, Velmoran.UI.IReleasable
{
    private const float PunchDelay = 3, CoverFadeTime = 0.2f;

    [Stored] private Text _title = null!, _priceText = null!, _discountText = null!, _availableText = null!, _timerText = null!;
    [Stored] private Transform _coverPlaceHolder = null!;
    [Stored] private Image _loadingSpinner = null!, _discountBadge = null!;
    [Stored] private VerticalLayout _rewardsVerticalLayout = null!;
    [Stored] private ShinyButton _purchaseButton = null!;

    private PurchaseReason _reason = null!;
    private bool _hideBarAfterPurchase;
    private List<BundleItemSlotView> _currencySlots = [];
    private SceneObject? _cover;
    /// <summary>
    /// Kept from SetData so that StopListening removes the handlers from the very timer they were
    /// added to, whatever Product.Timer returns by then.
    /// </summary>
    private Timer? _timer;

    /// <summary>Raised when the bought goods have flown.</summary>
    public event Action<OfferProduct>? PurchaseSuccess;
    public event Action<SpecialOfferView>? CoverLoaded;

    public OfferProduct Product { get; private set; } = null!;
    public FadeGroup? CoverAnimation { get; private set; }
    public BaseButton PurchaseButton => _purchaseButton;

    public void SetData(OfferProduct product, PurchaseReason reason, bool hideBarAfterPurchase)
    {
        (Product, _reason, _hideBarAfterPurchase, _timer) = (product, reason, hideBarAfterPurchase, product.Timer);
        PurchaseManager.PricesKnown += ShowPrice;
        _timer?.Tick += OnTick;
        _timer?.Elapsed += OnElapsed;

        _purchaseButton.StartPunch(PunchDelay);
        _title.Value = product.Title;
        _discountBadge.Object.SetActive(product.DiscountValue != 0);
        _discountText.Value = $"{product.DiscountValue}%\n<s=0.6>{Texts.Popup.SpecialOffer.Off}</s>";
        ShowPrice();
        ShowCount();
        // An offer without a timer is shown with zero time left.
        ShowTime(_timer?.TimeLeft ?? default);
        ShowRewards();
        LoadCover(Alive).Forget();
        Analytics.TrackIapOffer(product.Id, reason);
    }

    public void OnReleased()
    {
        StopListening();
        _purchaseButton.StopPunch();
        _rewardsVerticalLayout.Clear(release: true);
        if (_cover != null)
            _cover.Destroy();
        (PurchaseSuccess, CoverLoaded, _cover, CoverAnimation) = (null, null, null, null);
    }

    /// <summary>
    /// Attached once per object and not in SetData, because a recycled card would otherwise gain a
    /// handler with each use and start several purchases per click.
    /// </summary>
    protected override void OnWake() => _purchaseButton.Click += () => Buy().Forget();
    protected override void OnDestroy() => StopListening();

    /// <summary>
    /// Can run more than once or before SetData: removing a handler that is not attached does
    /// nothing, and a missing timer is skipped.
    /// </summary>
    private void StopListening()
    {
        PurchaseManager.PricesKnown -= ShowPrice;
        _timer?.Tick -= OnTick;
        _timer?.Elapsed -= OnElapsed;
    }

    private void ShowPrice() => _priceText.Value = Product.Price;
    /// <summary>
    /// Shows the number of the next purchase, not of those made: with 1 of 3 bought it gives 2 and
    /// 3. Once bought out it would give 4 and 3, so Buy refreshes it only while the offer can still
    /// be bought.
    /// </summary>
    private void ShowCount() => _availableText.Value = Texts.Popup.SpecialOffer.Available(Product.PurchasedCount + 1, Product.PurchaseDepth);
    private void ShowTime(TimeSpan left) => _timerText.Value = left.TrimMilliseconds().ToTimerText(SpecialOffersConfig.LastChanceText);

    // When an offer is bought out, the same timer goes on with the rest after it.
    private void OnTick(TimeSpan left)
    {
        if (Product.AvailableForPurchase)
            ShowTime(left);
    }

    private void OnElapsed()
    {
        // Without this, a later tick of the same timer could overwrite the zero shown next.
        _timer!.Tick -= OnTick;
        ShowTime(TimeSpan.Zero);
    }

    // The rows are stacked upwards.
    private void ShowRewards()
    {
        // Buy passes the icon positions of these slots to the purchase. Taking the first ones
        // relies on GetSlots listing the currencies before the other goods.
        _currencySlots = [.. AddRow().ShowGoods(Product.GetSlots()).Take(Product.CurrencySlots.Count)];
        if (Product.SkinSlots.Count > 0)
            AddRow().ShowLooks(Product.SkinSlots);
    }

    private SpecialOfferRewardsPanel AddRow()
    {
        var row = Recycler.Get<SpecialOfferRewardsPanel>()!;
        _rewardsVerticalLayout.Add(row);
        return row;
    }

    private async Task LoadCover(CancellationToken whileShown)
    {
        _loadingSpinner.Object.SetActive(true);
        var template = await SpecialOffersConfig.GetCover(Product.CoverId, whileShown);
        // Stops here if the card was released during loading, so that a reused card does not
        // receive the cover of its former offer.
        whileShown.ThrowIfCancellationRequested();
        _loadingSpinner.Object.SetActive(false);
        if (template == null)
            return;

        // The card owns this copy and destroys it in OnReleased; the loaded template itself stays
        // untouched.
        _cover = template.Copy();
        _cover.SetParent(_coverPlaceHolder.Object, keepWorld: false);
        _cover.SetLayer(Object.Layer, withChildren: true);
        _cover.Transform.SetLocalPositionZ(0);
        CoverAnimation = _cover.Get<FadeGroup>();
        if (CoverAnimation != null)
        {
            CoverAnimation.SetAlpha(0);
            _ = CoverAnimation.Fade(1, CoverFadeTime, FadeElements.All);
        }
        CoverLoaded.Raise(this);
    }

    private async Task Buy()
    {
        // The last card can still be tapped while it leaves with its popup.
        if (!Product.AvailableForPurchase)
            return;
        // The card follows the finger, so a swipe that begins on the button also ends on it.
        if (Object.GetInParents<HorizontalSnappedListView>() is { TotalDeltaTouch: > OfferButton.SwipeMagnitudeLimit })
            return;
        // Held until the method ends on any path, including a failed purchase or an exception.
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // Both are read before the await, because the card may be released and given another offer
        // while the purchase runs.
        var (offer, whileShown) = (Product, Alive);
        if (!await offer.Purchase(_reason, [.. _currencySlots.Select(static slot => slot.IconPosition)], GamePlacement.SpecialOffer, _hideBarAfterPurchase))
            return;
        if (!whileShown.IsCancellationRequested)
        {
            if (offer.AvailableForPurchase)
                ShowCount();
            PurchaseSuccess.Raise(offer);
        }
        // Runs after each successful purchase, even if the card has gone in the meantime.
        PurchaseDataManager.OnSpecialOfferBought();
    }
}
