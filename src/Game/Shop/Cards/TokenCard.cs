/*
 * Holds what the cards of a single token share. A derived card sets Index and calls ShowToken,
 * ShowPrice and ShowStock from its own setup or update. A tap on the main button raises Click only
 * while IsForSale holds. Purchase then delivers the token and plays the animation, but takes no
 * payment, so the caller must have settled that before.
 */
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The base of cards that sell one token: its picture, its price, and the way to its chain box.</summary>
public abstract class TokenCard : Element
{
    protected const float ShineDelay = 3;

    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private float _iconSize = 1.44f;
    [Stored] private Text _priceLabel = null!;
    [Stored] private Text _purchaseLeftLabel = null!;
    [Stored] private BaseButton _button = null!;
    [Stored] private BaseButton[] _infoButtons = [];
    [Stored] private ShinyImageAnimation _buttonShine = null!;
    [Stored] private SceneObject _defaultButtonState = null!, _soldButtonState = null!;
    /// <summary>The outline of the amount that rises from the card after a purchase.</summary>
    [Stored] private Color _outlineColor;

    public event Action? Click, InfoShown;

    public TokenType Type { get; private set; }
    public int Level { get; private set; }
    public int Index { get; protected set; }
    public int Price { get; private set; }
    public Currency Currency { get; private set; }
    public BaseButton Button => _button;

    protected virtual bool IsForSale => true;

    /// <summary>Sends a token that has been paid for to the rewards of the current board, and plays the animation.</summary>
    public void Purchase()
    {
        Deliver(Type, Level);
        PlayCollecting();
    }

    /// <summary>
    /// Separate from Purchase, so that the animation can also accompany a token handed out through
    /// Deliver alone, as LimitedTokenShopItem.Grant does.
    /// </summary>
    public void PlayCollecting()
    {
        Sounds.Merge.m_buy_crystal.PlaySound();
        FloatingReward.RiseFrom(_icon, _outlineColor).Forget();
    }

    public virtual void StopShine()
    {
        _buttonShine.StopShine();
        _buttonShine.Reset();
    }

    /// <summary>
    /// Static, so that a token can be handed out without a card. It goes to the board that is
    /// current at the moment of the call.
    /// </summary>
    protected static void Deliver(TokenType type, int level) => GameService.CurrentGameContainer.MergeRewardManager.AddReward(new RewardConfig.TokenConfig(type, level));

    protected override void OnWake()
    {
        _button.Click += () =>
        {
            // Asked at each tap and not at setup, so a card that sells out while shown stops
            // raising Click with its handler still attached.
            if (IsForSale)
                Click.Raise();
        };
        foreach (var button in _infoButtons)
            button.Click += ShowInfo;
    }

    protected virtual void ShowInfo()
    {
        TokenInfoMessageBox.Show(Type, Level);
        InfoShown.Raise();
    }

    protected void ShowToken(TokenType type, int level)
    {
        (Type, Level) = (type, level);
        GameService.CurrentGameContainer.MergeDataManager.OnTokenViewed(type, level);
        TokenHelper.ShippedIcon(type, level)?.PrepareWithoutWaiting();
        // Nothing waits for the icon, so the caller goes on to the price and stock while it may
        // still be loading.
        _icon.LoadIcon(type, level, _iconSize).Forget();
        _buttonShine.StartShine(ShineDelay);
    }

    protected void ShowPrice(int price, Currency currency)
    {
        (Price, Currency) = (price, currency);
        _priceLabel.ShowPrice(price, currency);
    }

    /// <summary>
    /// The two button states are independent: a card that is neither sold nor shows a price, such
    /// as one offered for a video, hides both.
    /// </summary>
    protected void ShowStock(string label, bool isSold, bool showsPrice)
    {
        _soldButtonState.SetActive(isSold);
        _defaultButtonState.SetActive(showsPrice);
        _purchaseLeftLabel.Value = label;
        _icon.SetAlpha(isSold ? 0.5f : 1);
        _purchaseLeftLabel.SetAlpha(isSold ? 0.5f : 1);
    }
}
