/*
 * Draws one storage cell from what Init hands it, and answers taps. A tap reports the held token,
 * starts a rewarded video or spends the price; both ways of paying end in Unlock, which updates
 * the board's data and then raises the static CellPurchased. The cell does not turn itself open:
 * the popup answers that event by adding an open cell. Cells come from a pool, so Init sets up
 * each use, and OnReleased drops the token, the pause handler and the listeners.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>One cell of the storage. It is open, with or without a token, or closed until it is paid for with a currency or a video.</summary>
public sealed class StorageCell : Element, IClickable, Velmoran.ObjectPool.IReleasable
{
    public const RewardAdsPlacement Video = RewardAdsPlacement.storage_cell_unlock;

    [Stored] private Image _background = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private SceneObject _padlock = null!;
    [Stored] private BaseButton _unlockButton = null!, _adsButton = null!;
    [Stored] private Text _buttonText = null!;
    [Stored] private Image _buttonIcon = null!;
    [Stored] private Sprite _openedSprite = null!, _closedSprite = null!, _gemIconSprite = null!, _bucksIconSprite = null!;

    private GameContainer _gameContainer = null!;

    /// <summary>Raised when a closed cell has been paid for and saved as open.</summary>
    public static event Action? CellPurchased;
    /// <summary>Raised when the player taps a cell that holds a token.</summary>
    public event Action<StorageCell>? Clicked;
    public event Action<StorageCell>? NotEnoughCurrencyClick;

    public StorageData.StorageTokenData? StorageTokenData { get; private set; }
    public TokenWrapper? TokenWrapper { get; private set; }
    public MergeStorageConfig.Price Price { get; private set; } = new();
    public bool IsOpened { get; private set; }
    public bool IsAds { get; private set; }
    public int Row { get; private set; }
    public FadeGroup FadeGroup => _fadeGroup;

    /// <summary>
    /// A price in a currency other than these two counts as not affordable, whatever the balance.
    /// </summary>
    public bool IsEnoughCurrency => Price.Currency is Currency.Bucks or Currency.Gems && PlayerDataManager.GetQuantity(Price.Currency) >= Price.Amount;

    public void Init(StorageData.StorageTokenData? storageTokenData, GameContainer gameContainer, bool isOpened, bool isAds)
    {
        (_gameContainer, IsOpened, IsAds, StorageTokenData) = (gameContainer, isOpened, isAds, storageTokenData);
        _background.Sprite = isOpened ? _openedSprite : _closedSprite;
        _padlock.SetActive(!isOpened);
        _unlockButton.SetVisible(!isOpened && !isAds);
        _adsButton.SetVisible(!isOpened && isAds);
        // Must follow the assignments above, since it reads the container and both flags.
        UpdatePrice();
        if (isAds)
            Analytics.TrackRewardedOffer(Video);
        if (storageTokenData is not null)
            ShowToken(storageTokenData.Token);
    }

    public void SetPosition(Transform parent, int row, int column, float startX, float offset)
    {
        Row = row;
        Object.SetupToParent(parent.Object);
        LocalPosition = new(column * offset + startX, -row * offset, -0.1f);
    }

    public void UpdatePrice()
    {
        if (IsOpened || IsAds)
            return;
        // The price follows from how many cells were bought, not from this cell's place: after 2
        // purchases, entry 2 applies. A waiting offer therefore needs a new call after each
        // purchase.
        Price = _gameContainer.StorageConfig.OpenPrices[_gameContainer.MergeDataManager.StorageData.PurchasedCells];
        _buttonText.Value = $"{Price.Amount}";
        _buttonIcon.Sprite = Price.Currency == Currency.Gems ? _gemIconSprite : _bucksIconSprite;
    }

    public void Show()
    {
        _fadeGroup.SetAlpha(0);
        _fadeGroup.Fade(1, 0.2f, FadeElements.All);
        Transform.KillTweens();
        Transform.SetLocalScaleXY(0.4f).DOScaleXY(1, 0.25f).With(Eases.OutBack);
    }

    /// <summary>
    /// Both buttons lead here too. A held token comes first, and an open cell without one ignores
    /// the tap.
    /// </summary>
    public void OnClick()
    {
        if (TokenWrapper != null)
            Clicked.Raise(this);
        else if (IsAds)
            WatchVideo().Forget();
        else if (!IsOpened)
            Buy();
    }

    /// <summary>Removes the token from the cell, but not from the save.</summary>
    public void Clear()
    {
        // Goes first, because StopEffects needs a token. For an empty cell, removing the absent
        // handler does nothing.
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPause;
        MergePool.Release(TokenWrapper);
        (StorageTokenData, TokenWrapper) = (null, null);
    }

    public void OnReleased()
    {
        Clear();
        (Clicked, NotEnoughCurrencyClick) = (null, null);
    }

    protected override void OnWake()
    {
        _unlockButton.Click += OnClick;
        _adsButton.Click += OnClick;
    }

    /// <summary>
    /// The event is static and would go on calling a destroyed cell.
    /// </summary>
    protected override void OnDestroy() => MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPause;

    // The video may outlast the popup, so the cell itself writes the purchase into the save.
    private static void Unlock(MergeDataManager board)
    {
        // Checked at the end of the payment, because the last cell may have been bought while a
        // video ran.
        if (!board.StorageCellCanBePurchased)
            return;
        board.OnCellPurchased();
        CellPurchased.Raise();
    }

    private void Buy()
    {
        if (!IsEnoughCurrency)
        {
            NotEnoughCurrencyClick.Raise(this);
            return;
        }
        // Joins the spending and the opened cell in one write, so it comes before both.
        DataFolder.WriteTogether();
        PlayerDataManager.Spend(Price, GamePlacement.Merge_StorageCell, CurrencyBarUpdateType.Apply);
        Unlock(_gameContainer.MergeDataManager);
    }

    private async Task WatchVideo()
    {
        // Read before the wait, as the cell may be released and set up for another board while the
        // video runs.
        var board = _gameContainer.MergeDataManager;
        if (await AdsManager.ShowRewardWithMessage(Video, Transform))
            Unlock(board);
    }

    private void ShowToken(TokenData token)
    {
        var holder = TokenWrapper = MergePool.Get<TokenWrapper>(Merge.TokenWrapper.PoolKey)!;
        holder.Init(token, _gameContainer.GameController!);
        holder.SetupToParent(this);
        holder.Transform.SetLocalPositionZ(-0.7f);
        holder.Hold();
        (holder.Token as ICallToActionBubble)?.DisableAttributes();
        StopEffects();
        holder.Token.OnPlacedIntoStorage();
        // This handler must run after that of the token, which starts its effects anew.
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPause;
    }

    /// <summary>
    /// Acts on pausing and on resuming alike. The token cannot be null here, as the handler is
    /// attached only while one is held.
    /// </summary>
    private void OnApplicationPause(bool isPaused) => StopEffects();
    private void StopEffects() => (TokenWrapper!.Token as ITokenVfxStoppable)?.ForceStopVFX();
}
