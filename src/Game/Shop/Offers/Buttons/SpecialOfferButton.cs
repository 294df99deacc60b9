namespace Lumora.Shop;

/// <summary>An offer's badge with its countdown, in the top bar's list. It is a copy of that badge, and is never recycled.</summary>
public sealed class SpecialOfferButton : OfferButton, IMaskedElement
{
    [Stored] private Text _timerText = null!;

    /// <summary>The product gets another one with every remote text.</summary>
    private Timer? _timer;
    private ShownTime _shownTime;

    /// <summary>None once it is leaving.</summary>
    public OfferProduct? Product { get; private set; }

    public override void SetData(Product? product)
    {
        OnReleased();
        Product = product as OfferProduct;
        _timer = Product?.Timer;
        _timer?.Tick += ShowTime;
        ShowTime(_timer?.TimeLeft ?? default);
    }

    public override void OnReleased()
    {
        _timer?.Tick -= ShowTime;
        (Product, _timer, _shownTime) = (null, null, default);
    }

    public void UpdateMaskValue(float relativePosition) => Transform.Opacity = 1 - MathF.Abs(relativePosition);

    protected override async void OnClickPerformed()
    {
        var offers = await OfferManager.GetDownloadedOffers();
        if (BasePopup.IsStackEmpty)
            PopupManager.Open<SpecialOfferPopup>(new SpecialOfferPopup.Param { Products = offers, SelectedProduct = Product, IsUserCaused = true }, closeLast: false);
    }

    protected override void OnDestroy() => OnReleased();

    private void ShowTime(TimeSpan left)
    {
        if (Product is null || !_shownTime.Changes(left))
            return;
        left = TimeSpan.FromSeconds(Math.Max(0, (long)left.TotalSeconds));
        _timerText.Value = Product.HasLastChance ? left.ToTimerText(SpecialOffersConfig.LastChanceText) : left.ToTimerText();
    }
}
