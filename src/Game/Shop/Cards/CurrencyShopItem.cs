/*
 * Shows one currency pack on either the paid or the free panel and passes taps on to its
 * listeners. Setup begins with StopVfx, which also drops the price subscription and the pending
 * offer report of the previous pack, so the same card can be set up again. The effects are
 * borrowed at the first sparkle, play again whenever the card is enabled, and go back with
 * StopVfx.
 */
namespace Lumora.Shop;

/// <summary>The card of a currency pack, paid or free. It only reports taps, and the view that shows it sells the pack.</summary>
public sealed class CurrencyShopItem : Element
{
    [Stored] private Image _image = null!, _imageIcon = null!;
    [Stored] private SceneObject _badgeContainer = null!;
    [Stored] private Text _badgeText = null!;
    [Stored] private CurrencyPackPanel _panel = null!;
    [Stored] private FreeCurrencyPackPanel _freePanel = null!;
    [Stored] private OfferSighting _sighting = null!;

    private PoolableFx? _itemVfx, _glareVfx;

    /// <summary>Raised when any card is tapped, before the card's own event.</summary>
    public static event Action<CurrencyShopItem>? StaticClick;
    public event Action<CurrencyShopItem>? Clicked;

    public CurrencyPackProduct? Product { get; private set; }
    public CurrencyPackPanel Panel => _panel;
    public FreeCurrencyPackPanel FreePanel => _freePanel;
    public Vector3 PicturePosition => _image.Transform.Position;
    public bool IsAd => _freePanel.IsAd;

    /// <param name="playVfx">Whether the card sparkles at once. Otherwise its effects begin with <see cref="PlayItemVFX"/>.</param>
    public void Setup(PurchaseConfig.ShopCategoryInfo? categoryInfo, CurrencyPackProduct product, PurchaseReason purchaseReason, bool playVfx)
    {
        StopVfx();
        _freePanel.Clear();
        Product = product;
        SetPanelsActive(product is FreePackProduct);
        if (product is FreePackProduct free)
        {
            _freePanel.SetUp(free);
        }
        else
        {
            _panel.SetUp(product, startShine: true);
            PurchaseManager.PricesKnown += _panel.UpdatePrice;
            // Packs of bucks sold for gems stay out of the offer report. The same packs sold for
            // money, where GetGemsPrice gives null, are reported like paid packs of other
            // currencies.
            if (product.Currency != Currency.Bucks || CurrencyPackPanel.GetGemsPrice(product) is null)
                _sighting.Expect(product, purchaseReason);
        }

        // The pack's own icon comes first, then the category's, then the currency's, so a pack
        // without a category still gets a picture.
        _image.Sprite = PurchaseConfig.GetProductIcon(product.SpriteName) ?? categoryInfo?.Icon ?? PurchaseConfig.GetCurrencySprite(product.Currency);
        // The icon of event energy depends on the running event, so it is looked up by currency
        // and not taken from the category.
        _imageIcon.Sprite = product.Currency == Currency.EventEnergy ? PurchaseConfig.GetCurrencySprite(product.Currency) : categoryInfo?.Icon;
        _imageIcon.SetNativeSize();
        _badgeContainer.SetActive(!string.IsNullOrEmpty(product.BadgeLabel));
        _badgeText.Value = product.BadgeLabel;
        if (playVfx)
            PlaySparkle();
    }

    public void PlayItemVFX()
    {
        PlaySparkle();
        _panel.StartShine();
    }

    public void PlayGlareVfx()
    {
        if (_glareVfx != null && Object.Active)
            _glareVfx.Play();
    }

    public void StopVfx()
    {
        // This runs for free packs too, which never subscribed. Removing a handler that is not
        // there does nothing.
        PurchaseManager.PricesKnown -= _panel.UpdatePrice;
        _sighting.Forget();
        _panel.StopShine();
        _freePanel.StopVfx(false);
        FxManager.Release(_itemVfx);
        FxManager.Release(_glareVfx);
        // Without this, OnEnable would play an effect that has already been given back, and the
        // next pack would keep the old pack's effects.
        _itemVfx = _glareVfx = null;
    }

    public void OnRewardCollected() => _freePanel.OnRewardCollected();

    protected override void OnWake()
    {
        _panel.Button.Click += OnClick;
        _freePanel.Button.Click += OnClick;
    }

    // The effects start again when the player comes back to the card's tab.
    protected override void OnEnable()
    {
        if (_itemVfx != null)
            _itemVfx.Play();
    }

    protected override void OnDestroy() => PurchaseManager.PricesKnown -= _panel.UpdatePrice;

    private void SetPanelsActive(bool isFree)
    {
        _freePanel.Object.SetActive(isFree);
        _panel.Object.SetActive(!isFree);
    }

    private void PlaySparkle()
    {
        // While the card holds an effect, it is replayed and not borrowed again. A pack with the
        // effect name Star would borrow Star and GlareStar, and one without a name gets neither.
        if (_itemVfx == null && Product?.ItemVfxName is { Length: > 0 } name)
            (_itemVfx, _glareVfx) = (Borrow(name), Borrow("Glare" + name));
        _itemVfx?.Play();

        // Automatic release is off because the card replays its effects and hands them back itself
        // in StopVfx.
        PoolableFx? Borrow(string effect) => FxManager.Get(effect, _image.Transform, new(0, 0, -0.02f), autoRelease: false)?.SetLayer(Object.Layer);
    }

    private void OnClick()
    {
        StaticClick.Raise(this);
        Clicked.Raise(this);
    }
}
