using Lumora.Online;

namespace Lumora.Shop;

/// <summary>The question of the test store. It lies above the whole game, like an ad, so that a popup or a box can sell while it is open.</summary>
public sealed class StoreDialog : SdkScreen
{
    public const string Address = "Shop/StoreDialog";
    /// <summary>The time in seconds in which the dialog ignores taps, so that the second half of a double tap on a price does not confirm.</summary>
    public const float DeafSeconds = 0.35f;

    [Stored] private Image _picture = null!;
    [Stored] private Text _name = null!;
    [Stored] private Text _price = null!;
    [Stored] private BaseButton _buyButton = null!;

    private bool _isConfirmed;

    protected override bool Outcome => _isConfirmed;

    public void Show(Product product)
    {
        _name.Value = product.Title;
        _price.Value = PurchaseManager.PriceText(product);
        if (PictureOf(product) is { } picture)
            _picture.Sprite = picture;
    }

    protected override void OnWake()
    {
        base.OnWake();
        _buyButton.Click += () =>
        {
            if (Age < DeafSeconds)
                return;
            _isConfirmed = true;
            Close();
        };
    }

    private static Sprite? PictureOf(Product product) => product switch
    {
        CurrencyPackProduct pack => PurchaseConfig.GetProductIcon(pack.SpriteName),
        PiggyBankThresholdProduct => Resources.Load<Sprite>("Shop/Bank/full"),
        NoAdsProduct => Resources.Load<Sprite>("Shop/NoAds/badge"),
        _ => PurchaseConfig.GetProductIcon(product.Id),
    };
}
