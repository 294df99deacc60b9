using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The token sale of the current board, with the time until it changes and the button that changes it at once.</summary>
public sealed class TokensShopCategoryView : BaseShopCategoryView
{
    private const float ShrinkTime = 0.2f, GrowTime = 0.3f, ShineDelay = 3;

    [Stored] private Text _timerText = null!, _refreshPriceText = null!;
    [Stored] private TokenShopItem[] _items = [];
    [Stored] private ShinyImageAnimation _buttonShine = null!;
    [Stored] private BaseButton _refreshButton = null!;

    private readonly Timer _timer = new();
    private bool _isChanging;
    private Tween? _scaling;

    public IEnumerable<TokenShopItem> Items => _items.Where(static item => item.Object.ActiveSelf);

    private static string GameId => GameService.CurrentGameContainer.Id;

    public override void StopVfx()
    {
        Array.ForEach(_items, static item => item.StopShine());
        _buttonShine.StopShine();
        _buttonShine.Reset();
    }

    public override void OnReleased()
    {
        base.OnReleased();
        _timer.Break();
        StopFollowing();
        _isChanging = false;
        // If the shop closes in the middle of a change, the tween would go on to shrink the cards in the pool.
        _scaling?.Kill();
        foreach (var item in _items)
            item.Scale = Vector3.One;
    }

    protected override void OnWake()
    {
        _refreshButton.Click += OnRefreshButtonClicked;
        _timer.Tick += left => _timerText.Value = TimeLeftText(left);
        _timer.Elapsed += () => Refresh().Forget();
        foreach (var item in _items)
        {
            item.InfoShown += OnInfoShown;
            item.Click += () => Buy(item);
        }
    }

    protected override void OnDestroy() => _timer.Break();

    protected override void Setup()
    {
        var sale = ShopDataManager.GetSale(GameId);
        Fill(_items, sale.SlotDatas.Select(static slot => slot.IsEmpty ? null : slot), static (item, slot, _) => item.Setup(slot));
        _timer.Break();
        _timer.StartTimer(LocalTime.Until(sale.RefreshTime));
        _refreshPriceText.ShowPrice(ShopDataManager.GetTokensCategoryRefreshPrice(GameId), Currency.Gems);
        _buttonShine.StartShine(ShineDelay);
        Follow();
    }

    // The chain box sells from the same slots, the sale may change under an open shop, and so may the board, if its page was still downloading.
    private void Follow()
    {
        StopFollowing();
        ShopDataManager.TokenItemPurchased += UpdateItems;
        ShopDataManager.TokensCategoryUpdated += OnSaleChanged;
        GameService.NewCurrentContainerSet += OnSaleChanged;
    }

    private void StopFollowing()
    {
        ShopDataManager.TokenItemPurchased -= UpdateItems;
        ShopDataManager.TokensCategoryUpdated -= OnSaleChanged;
        GameService.NewCurrentContainerSet -= OnSaleChanged;
    }

    private static string TimeLeftText(TimeSpan left) => left.TotalHours > 1 ? Texts.Common.HourMinute((int)left.TotalHours, left.Minutes)
        : left.TotalMinutes >= 1 ? Texts.Common.MinuteSecond((int)left.TotalMinutes, left.Seconds)
        : Texts.Common.Seconds(left.Seconds);

    private void UpdateItems()
    {
        foreach (var item in Items)
            item.UpdateState();
    }

    private void Buy(TokenShopItem item)
    {
        // The window of the sale may have ended before the timer reports it.
        if (!ShopDataManager.GetTokensSlotsDatas(GameId).Contains(item.Data) || !ShopPopup.TrySpend(item.Price, item.Currency, GamePlacement.ShopPopup_TokenSale))
            return;
        ShopDataManager.OnTokenItemPurchased(GameId, item.Index);
        item.Purchase();
    }

    // The new goods are saved with their price, so that nothing can come between the two. The cards show them a little later.
    private void OnRefreshButtonClicked()
    {
        if (!ShopPopup.TrySpend(ShopDataManager.GetTokensCategoryRefreshPrice(GameId), Currency.Gems, GamePlacement.ShopPopup_RefreshTokens))
            return;
        ShopDataManager.OnRefreshButtonClicked();
        Sounds.Merge.m_buy_crystal.PlaySound();
    }

    // After a change of the clock or of the board the sale may change before the timer has ended.
    private void OnSaleChanged()
    {
        if (!_isChanging)
            Refresh().Forget();
    }

    private async Task Refresh()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _timer.Break();
        _isChanging = true;
        await ScaleItems(0, ShrinkTime, Eases.InBack).Completed(Alive);
        Setup();
        _isChanging = false;
        (BaseMessageBox.Top as TokenInfoMessageBox)?.UpdateItemsSaleState();
        await ScaleItems(1, GrowTime, Eases.OutBack).Completed(Alive);
    }

    private Tween ScaleItems(float scale, float seconds, Ease ease)
    {
        var all = new Sequence();
        foreach (var item in _items)
            all.Join(item.Transform.DOScaleXY(scale, seconds).With(ease));
        return _scaling = all.BindTo(this);
    }
}
