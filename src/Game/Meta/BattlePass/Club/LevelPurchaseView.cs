/*
 * Sells a level for gems at the price last given to SetPrice; until then the price is 0 and a
 * click does nothing. A click spends the gems, has BattlePassDataManager grant the purchase, and
 * then raises LevelPurchased.
 */
using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Sells the points that are missing to the next level for gems.</summary>
public sealed class LevelPurchaseView : Component
{
    private const float PunchDelay = 3;

    [Stored] private ShinyButton _button = null!;
    [Stored] private Text _priceText = null!;

    private int _currentPrice;

    public event Action? LevelPurchased;

    public BaseButton Button => _button;
    public int Price => _currentPrice;

    public void SetPrice(int price)
    {
        _currentPrice = price;
        _priceText.Value = $"{price}<q=Gems>";
    }

    protected override void OnWake()
    {
        _button.Click += OnClick;
        _button.StartPunch(PunchDelay);
    }

    private void OnClick()
    {
        // Without a price there is nothing to sell.
        if (_currentPrice <= 0)
            return;
        DataFolder.WriteTogether();
        // A failed payment leads to the gem shop, and the level is not granted.
        if (!PlayerDataManager.TrySpend(_currentPrice, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.Apply))
        {
            BasePopup.Open<ShopPopup>(new ShopPopup.ShopPopupParams { Category = ShopCategoryType.Gems, Amount = _currentPrice, IsUserCaused = true }, closeLast: false);
            return;
        }
        BattlePassDataManager.OnLevelPurchased();
        // Raised after the data has changed, so listeners can read the new level.
        LevelPurchased.Raise();
    }
}
