/*
 * Lays out the storage's cells in rows of five when it opens: open cells first, then the offers. A
 * token's tap goes to the CellClicked callback, while a purchase returns through
 * StorageCell.CellPurchased, which adds an open cell, moves or drops the offers and grows the
 * popup when a row is added. OnOpenStart subscribes to the button, the static purchase event and
 * the resolution, and Disconnect takes that back; the cells return to the pool only when closing
 * is complete.
 */
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Merge;

/// <summary>Shows the storage above its button: all open cells, and at most two that can be bought. With more rows it grows upwards.</summary>
public sealed class StoragePopup : Popup<StoragePopup.Param>
{
    public new sealed class Param : ViewParam
    {
        public MergeStorage Storage { get; init; } = null!;
        public Action<StorageCell>? CellClicked { get; init; }
        public GameContainer GameContainer { get; init; } = null!;
    }

    private const int CountInRow = 5;
    private const float StartX = -5, CellOffset = 2.5f, GrowingTime = 0.25f;

    /// <summary>The container of the whole popup, which is moved to the height of the storage's button.</summary>
    [Stored] private Transform _container = null!;
    /// <summary>The container of the popup's title and background, which moves up together with the first row of cells when a row is added.</summary>
    [Stored] private Transform _cellsContainer = null!;
    [Stored] private Image _background = null!;

    /// <summary>
    /// A cell's index in _cells is its slot and the IndexInStorage of its token. Offers take the
    /// slots after the last open cell.
    /// </summary>
    private readonly List<StorageCell> _cells = [], _purchasableCells = [];
    private float _startBackgroundSizeY, _startBackgroundPosY;
    private Tween? _backgroundTween;

    public IEnumerable<StorageCell> Cells => _cells.Concat(_purchasableCells);

    private MergeDataManager MergeDataManager => ViewParam.GameContainer.MergeDataManager;
    private int CellsForSale => MergeDataManager.StorageCellsMaxCount - _cells.Count;
    /// <summary>
    /// Counted from zero: 10 cells give 9 / 5 = 1, and 11 cells give 2.
    /// </summary>
    private int LastRow => Math.Max(0, _cells.Count + _purchasableCells.Count - 1) / CountInRow;

    protected override void OnCreate()
    {
        base.OnCreate();
        (_startBackgroundSizeY, _startBackgroundPosY) = (_background.Size.Y, _cellsContainer.LocalPosition.Y);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // The storage's button is closed when this popup comes back from behind the shop.
        ViewParam.Storage.SetOpened(true);
        // Closing puts the button back on the page's layer and SetOpened(true) leaves the layer
        // alone, so each opening must raise it again.
        ViewParam.Storage.StandBeforePopup();
        ViewParam.Storage.Click += Close;
        StorageCell.CellPurchased += OnCellPurchased;
        ScreenUtility.ResolutionChanged += OnResolutionChanged;
        _container.SetLocalPositionY(ViewParam.Storage.Position.Y);

        while (_cells.Count < MergeDataManager.StorageCellsCount)
            AddOpenCell();
        TryCreatePurchasableCells();
        ResizeBackground(LastRow * CellOffset);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _backgroundTween?.Kill();
        Disconnect();
        ViewParam.Storage.Close();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        foreach (var cell in Cells)
            MergePool.Release(cell);
        _cells.Clear();
        _purchasableCells.Clear();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (ViewParam is not null)
            Disconnect();
    }

    private static void OpenShop(StorageCell cell) => ShopPopup.Offer(cell.Price.Currency == Currency.Bucks ? Currency.Bucks : Currency.Gems, cell.Price.Amount);

    /// <summary>
    /// May run twice, on closing and on destruction, since removing an absent handler does nothing.
    /// </summary>
    private void Disconnect()
    {
        ViewParam.Storage.Click -= Close;
        StorageCell.CellPurchased -= OnCellPurchased;
        ScreenUtility.ResolutionChanged -= OnResolutionChanged;
    }

    private void OnResolutionChanged(ScreenResolution resolution) => _container.SetLocalPositionY(ViewParam.Storage.Position.Y);

    /// <summary>
    /// The count is read before the cell is added, so with 7 open cells the new one gets slot 7,
    /// and it stays empty if no token has that index.
    /// </summary>
    private StorageCell AddOpenCell() => AddCell(_cells, _cells.Count, MergeDataManager.StorageData.Tokens.Find(stored => stored.IndexInStorage == _cells.Count), isAds: false);

    private StorageCell AddCell(List<StorageCell> kind, int slot, StorageData.StorageTokenData? token, bool isAds)
    {
        var cell = MergePool.Get<StorageCell>("StorageCell")!;
        kind.Add(cell);
        Place(cell, slot);
        cell.Init(token, ViewParam.GameContainer, isOpened: kind == _cells, isAds);
        cell.Clicked += ViewParam.CellClicked;
        cell.NotEnoughCurrencyClick += OpenShop;
        return cell;
    }

    private void Place(StorageCell cell, int slot) => cell.SetPosition(_cellsContainer, slot / CountInRow, slot % CountInRow, StartX, CellOffset);

    // When only one cell is left to buy, it is offered for a video alone.
    private void TryCreatePurchasableCells()
    {
        if (CellsForSale > 0 && StorageCell.Video.IsAvailable())
            AddCell(_purchasableCells, _cells.Count, null, isAds: true);
        // With one cell left, a video offer makes this 1 > 1, so no price is shown; without a
        // video it is 1 > 0.
        if (CellsForSale > _purchasableCells.Count)
            AddCell(_purchasableCells, _cells.Count + _purchasableCells.Count, null, isAds: false);
    }

    private void UpdatePurchasableCells()
    {
        // When one cell is left, the one for a video stays if there is a video, otherwise the one with a price.
        var hasVideo = StorageCell.Video.IsAvailable();
        while (_purchasableCells.Count > CellsForSale)
        {
            var needless = _purchasableCells[hasVideo ? ^1 : 0];
            _purchasableCells.Remove(needless);
            MergePool.Release(needless);
        }
        foreach (var (i, cell) in _purchasableCells.Index())
        {
            // The new open cell took the first offer's slot, so the remaining offers are placed
            // anew behind it.
            Place(cell, _cells.Count + i);
            cell.UpdatePrice();
        }
    }

    private void OnCellPurchased()
    {
        // Read before the new cell counts. From 8 open cells and 2 offers, LastRow goes from 9 / 5
        // = 1 to 10 / 5 = 2, and the offer in slot 10 waits until the popup has grown.
        var rowBefore = LastRow;
        var bought = AddOpenCell();
        UpdatePurchasableCells();
        Sounds.UI.buy.PlaySound();
        bought.Show();
        foreach (var cell in _purchasableCells)
            if (cell.Row <= rowBefore)
                cell.Show();
        if (LastRow != rowBefore)
            Grow(_purchasableCells.FindAll(cell => cell.Row > rowBefore));
    }

    private void Grow(List<StorageCell> newRow)
    {
        newRow.ForEach(static cell => cell.FadeGroup.SetAlpha(0));
        _backgroundTween?.Kill();
        // Starts from the present height, so a purchase during the growth goes on from there. An
        // offer may have been released by the end, hence the check against the current list.
        _backgroundTween = Tween.Float(() => _background.Size.Y - _startBackgroundSizeY, ResizeBackground, LastRow * CellOffset, GrowingTime).With(Eases.InOutBack)
            .OnCompleted(() => _purchasableCells.Intersect(newRow).ToList().ForEach(static cell => cell.Show())).BindTo(this);
    }

    /// <summary>
    /// The container rises by extra and the background drops by half of that inside it, so the
    /// growth goes upwards. With extra 2.5 the background's centre rises 1.25, and the last row
    /// stands where the first one stood.
    /// </summary>
    private void ResizeBackground(float extra)
    {
        _background.Get<BoxCollider2D>()!.Size = _background.Size = _background.Size with { Y = _startBackgroundSizeY + extra };
        _background.Transform.SetLocalPositionY(-extra / 2);
        _cellsContainer.SetLocalPositionY(_startBackgroundPosY + extra);
    }
}
