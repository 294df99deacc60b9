namespace Lumora.Shop;

/// <summary>An offer's badge with its countdown, in the top bar's list. It is a copy of that badge, and is never recycled.</summary>
public sealed class SpecialOfferButton : OfferButton, IMaskedElement
{
    [Stored] private Text _timerText = null!;

    /// <summary>The product gets another one with every remote text.</summary>
    private Timer? _timer;
    private long _shownSeconds = -1;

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
        (Product, _timer, _shownSeconds) = (null, null, -1);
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
        // From an hour up the text has no seconds, and a resting screen is to make no garbage.
        var seconds = left.TotalHours >= 1 ? (long)left.TotalMinutes * 60 : Math.Max(0, (long)left.TotalSeconds);
        if (Product is null || seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        left = TimeSpan.FromSeconds(seconds);
        _timerText.Value = Product.HasLastChance ? left.ToTimerText(SpecialOffersConfig.LastChanceText) : left.ToTimerText();
    }
}
