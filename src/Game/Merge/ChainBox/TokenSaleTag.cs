using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Merge;

/// <summary>The tag on a token of the chain box that the shop has on sale, with the time left and the button to buy it.</summary>
public sealed class TokenSaleTag : Component
{
    private const float TagMargin = 0.7f;

    [Stored] private Image _tagBackground = null!;
    [Stored] private Text _tagText = null!;
    [Stored] private Image _timerShadow = null!;
    [Stored] private BaseButton _buyButton = null!;
    [Stored] private Text _priceLabel = null!;
    [Stored] private Image _currencyIcon = null!;

    private readonly Timer _timer = new();
    private (TokenType Type, int Level) _token;
    // The player pays the price on the button, even if the shop has changed it since.
    private (Currency Currency, int Amount) _price;

    /// <summary>Raised when the token has been paid for. It then waits among the board's rewards.</summary>
    public event Action? Bought;

    private static GameContainer Board => GameService.CurrentGameContainer;
    private bool IsSoldOut => ShopDataManager.IsTokenPurchased(Board.Id, _token.Type, _token.Level);

    /// <summary>
    /// Shows the sale tag if the token is on sale and the player has already seen it. A sale must not reveal a token that the player has never seen.
    /// </summary>
    public void ShowIfOnSale(TokenType type, int level)
    {
        Hide();
        if (!ConstantsConfig.IsTokenSaleTagEnabled || !ShopDataManager.IsTokenOnSale(Board.Id, type, level) || !Board.MergeDataManager.IsTokenViewed(type, level))
            return;
        Object.SetActive(true);
        (_token, _price) = ((type, level), ShopDataManager.GetTokenPrice(Board.Id, type, level));
        _tagBackground.Size = _tagBackground.Size with { X = _tagText.TextSize.X + TagMargin };
        _priceLabel.Value = $"{_price.Amount}";
        _currencyIcon.Sprite = _price.Currency.Sprite();
        _currencyIcon.Transform.SetLocalPositionX(_priceLabel.Transform.LocalPosition.X + _priceLabel.TextSize.X / 2 + 0.4f);
        _timer.StartTimer(LocalTime.Until(ShopDataManager.GetNextTokensRefreshTime()));
    }

    public void Hide()
    {
        _timer.Break();
        Object.SetActive(false);
    }

    protected override void OnWake()
    {
        _buyButton.Click += Buy;
        _timer.Tick += left => _timerShadow.FillAmount = (float)(left.TotalMinutes / ShopDataManager.TokensCategoryCooldown);
    }

    protected override void OnDestroy() => _timer.Break();

    private static void OfferShop(Currency currency)
    {
        if (BaseMessageBox.Top is not { ViewState: ViewState.Opened } box)
            return;
        box.CloseAnimationComplete += () => ShopPopup.Offer(currency);
        box.Close();
    }

    private void Buy()
    {
        if (IsSoldOut)
            return;
        DataFolder.WriteTogether();
        if (!PlayerDataManager.TrySpend(_price.Amount, _price.Currency, GamePlacement.TokenInfoPopup, CurrencyBarUpdateType.Apply))
        {
            OfferShop(_price.Currency);
            return;
        }
        ShopDataManager.OnTokenItemPurchased(Board.Id, _token.Type, _token.Level);
        Board.MergeRewardManager.AddReward(new RewardConfig.TokenConfig(_token.Type, _token.Level));
        Sounds.Merge.m_buy_crystal.PlaySound();
        if (IsSoldOut)
            Hide();
        Bought.Raise();
    }
}
