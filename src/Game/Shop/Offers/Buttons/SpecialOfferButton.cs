namespace Lumora.Shop;

/// <summary>An offer's button with its countdown, in the top bar's list. It is a copy of the offer's own template and is never recycled.</summary>
public sealed class SpecialOfferButton : OfferButton, IMaskedElement
{
    public static readonly Vector2 TicketTouch = new(1.8f, 1.5f);
    private static readonly Vector2 TicketPicture = new(0, 0.27f);
    private const float TicketPictureScale = 0.29f;

    [Stored] private Text _timerText = null!, _ticketText = null!;
    [Stored] private SceneObject _plate = null!;
    [Stored] private Transform _picture = null!;

    /// <summary>The timer that the button follows. It is kept because each remote configuration replaces the product's timer.</summary>
    private Timer? _timer;
    private ShownTime _shownTime;
    private (Vector2 Size, Vector2 Offset)? _touch;

    /// <summary>The offer's product, or null once the button is leaving.</summary>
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

    /// <summary>Switches to the small form, in which the time stands below the picture.</summary>
    public void SetTicket(bool isTicket)
    {
        _plate.SetActive(!isTicket);
        _timerText.Object.SetActive(!isTicket);
        _ticketText.Object.SetActive(isTicket);
        _picture.SetLocalScaleXY(isTicket ? TicketPictureScale : 1);
        _picture.LocalPosition = new(isTicket ? TicketPicture : Vector2.Zero, _picture.LocalPosition.Z);
        _touch ??= (Collider!.Size, Collider.Offset);
        (Collider!.Size, Collider.Offset) = isTicket ? (TicketTouch, Vector2.Zero) : _touch.Value;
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
        _ticketText.Value = left.ToTimerText();
        _timerText.Value = Product.HasLastChance ? left.ToTimerText(SpecialOffersConfig.LastChanceText) : left.ToTimerText();
    }
}
