using Lumora.Data;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Merge;

// What the buttons under the board do: sell, discard, undo, skip and sort.
public sealed partial class GameController
{
    private const float ShrinkTime = 0.15f;
    private const int MostFlyingCoins = 10;

    [Stored] private TokenInfoPanel _infoPanel = null!;
    [Stored] private MergeSortButton _sortButton = null!;

    // The token that was sold or discarded last. There is only one step of undo.
    private TokenData? _removedToken;

    /// <summary>Raised when the player sells a token, while it is still on its cell.</summary>
    public event Action<TokenData>? TokenSold;
    /// <summary>Raised when the player throws a worthless token away, while it is still on its cell.</summary>
    public event Action<TokenData>? TokenRemoved;
    public static event Action<TokenData>? TokenSoldStatic, TokenDiscardedStatic;
    /// <summary>Raised when a token has been sold or discarded. After a sale, only the token's record is still valid.</summary>
    public static event Action<TokenWrapper>? TokenRemovedStatic;
    /// <summary>Raised when a sale or a discard has been undone, with the returned token. Null when it had to go to the reward queue.</summary>
    public event Action<TokenWrapper?>? TokenRemoveUndoPerformed;

    public TokenInfoPanel InfoPanel => _infoPanel;
    public MergeSortButton SortButton => _sortButton;

    /// <summary>Updates the info panel if it shows this token.</summary>
    public void OnTokenInfoUpdated(BaseToken token)
    {
        if (SelectedToken is { } holder && holder.Token == token)
            _infoPanel.SetSelected(holder);
    }

    private static void OpenNotEnoughView(Currency currency, int price) => Shortage.Offer(price, currency);

    private void ConnectButtons()
    {
        BaseToken.SellCalled += OnTokenSellCalled;
        BaseToken.SkipCalled += OnTokenSkipCalled;
        BaseToken.InfoUpdated += OnTokenInfoUpdated;
        TokenWrapper.Reloaded += OnTokenReplaced;
        TokenWrapper.Upgraded += OnTokenReplaced;
        _infoPanel.RemoveButtonClicked += InfoPanelOnRemoveButtonClicked;
        _infoPanel.UndoButtonClicked += InfoPanelOnUndoButtonClicked;
        _sortButton.SetData(ConstantsConfig.SortingConfig);
        _sortButton.SetVisible(TutorialController.IsStepCompleted(TutorialId.FieldSorting));
        _sortButton.Click += OnSortButtonClicked;
    }

    private void DisconnectButtons()
    {
        BaseToken.SellCalled -= OnTokenSellCalled;
        BaseToken.SkipCalled -= OnTokenSkipCalled;
        BaseToken.InfoUpdated -= OnTokenInfoUpdated;
        TokenWrapper.Reloaded -= OnTokenReplaced;
        TokenWrapper.Upgraded -= OnTokenReplaced;
        _infoPanel.RemoveButtonClicked -= InfoPanelOnRemoveButtonClicked;
        _infoPanel.UndoButtonClicked -= InfoPanelOnUndoButtonClicked;
        _sortButton.Click -= OnSortButtonClicked;
    }

    private void OnTokenReplaced(TokenWrapper holder) => OnTokenInfoUpdated(holder.Token);

    private void OnTokenSellCalled(BaseToken token)
    {
        if (SelectedToken is { DragEnabled: true } holder && holder.Token == token)
            Sell(holder).Forget();
    }

    private void InfoPanelOnRemoveButtonClicked()
    {
        if (SelectedToken is { DragEnabled: true } holder)
            Discard(holder).Forget();
    }

    // Everything after the wait happens in one step, so the token is either on the board or paid for, whenever the page closes.
    private async Task Sell(TokenWrapper holder)
    {
        _infoPanel.ToggleButtons(false);
        var (config, data, position) = (holder.Token.TokenConfig!, holder.TokenData, holder.Token.Transform.Position);
        using var held = new HolderHold(holder);
        await Shrink(holder);
        if (!held.IsIntact)
            return;
        DataFolder.WriteTogether();
        _removedToken = data;
        TokenSold.Raise(data);
        TokenSoldStatic.Raise(data);
        if (held.IsIntact)
            _grid.Release(holder);
        PayFor(config, position);
        OfferUndo(holder);
        TokenRemovedStatic.Raise(holder);
    }

    private async Task Discard(TokenWrapper holder)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        using var held = new HolderHold(holder);
        var data = holder.TokenData;
        await Shrink(holder);
        if (!held.IsIntact)
            return;
        _removedToken = data;
        TokenRemoved.Raise(data);
        TokenDiscardedStatic.Raise(data);
        TokenRemovedStatic.Raise(holder);
        if (held.IsIntact)
            _grid.Release(holder);
        Sounds.Merge.delete.PlaySound();
        OfferUndo(holder);
    }

    /// <summary>Shrinks the token before it is removed. Nothing can be dropped on its cell meanwhile.</summary>
    private async Task Shrink(TokenWrapper holder)
    {
        var (cell, view) = (_grid.CellOf(holder), holder.Token.Transform);
        var tookDrops = cell.IsDropEnabled;
        cell.IsDropEnabled = false;
        _grid.PlayEffect("SellVfx", view.Position - Vector3.UnitZ);
        view.KillTweens();
        await view.DOScaleXY(0, ShrinkTime).With(Eases.InBack).Ended(WhileOpen);
        cell.IsDropEnabled = tookDrops;
    }

    private static void PayFor(BaseTokenConfig config, Vector3 position)
    {
        var (price, currency) = (config.SellingPrice, config.SellingCurrencyType);
        (price < 1 ? Sounds.Merge.delete : Sounds.Merge.sell_item).PlaySound();
        if (price < 1)
            return;
        PlayerDataManager.Adjust(price, currency, GamePlacement.Merge_TokenSell, CurrencyBarUpdateType.None);
        MainTopBar.Get(currency)?.ApplyWithEffects(position, LayerHelper.Page, Math.Min(price, MostFlyingCoins)).Forget();
    }

    // If the player has selected another token while this one shrank, the buttons of that token stay.
    private void OfferUndo(TokenWrapper holder)
    {
        if (_selectedToken == holder && _isSelectedTokenGone)
            _infoPanel.ShowUndoFlow();
    }

    private void InfoPanelOnUndoButtonClicked()
    {
        if (_removedToken is not { } data)
            return;
        // The reward queue stores only types and levels, so it would give a half-used generator back as a full one.
        if (data.Modifier is not null && _grid.GetClosestFree(data.I, data.J) is null)
        {
            NoEmptyCells(_infoPanel.Transform.Position);
            return;
        }
        DataFolder.WriteTogether();
        if (TokensConfig.GetConfig(data.Type, data.Level)?.TryApplyUndo() != true)
            return;
        _removedToken = null;
        Sounds.Merge.cancel.PlaySound();
        TokenWrapper? restored = null;
        if (_grid.GetClosestFree(data.I, data.J) is { } cell)
            restored = _grid.Spawn(cell.I, cell.J, data, Vector3.Zero, delay: 0, fromParent: false);
        else
        {
            RewardManager.AddReward(new RewardConfig.TokenConfig(data.Type, data.Level));
            Log.Error("There are not available cells!");
        }
        TokenRemoveUndoPerformed.Raise(restored);
        SelectedToken = null;
    }

    private void OnTokenSkipCalled(ISkipTimerToken token, bool fromAds)
    {
        DataFolder.WriteTogether();
        _infoPanel.ToggleButtons(false);
        if (fromAds && token is IRechargingToken)
            MergeDataManager.OnParentAdRechargeShowed();
        var price = fromAds ? 0 : token.SkipPrice();
        if (PlayerDataManager.TrySpend(price, Currency.Gems, token.Placement, CurrencyBarUpdateType.Apply))
        {
            if (!fromAds)
                Sounds.Merge.m_buy_crystal.PlaySound();
            token.SkipTimer(fromAds);
        }
        else
        {
            Sounds.Merge.board_full.PlaySound();
            PlayerDataManager.OpenNotEnoughPopup(price, Currency.Gems);
        }
        _infoPanel.ToggleButtons(_infoPanel.IsShown);
        MergeDataManager.SaveField(_grid.GetTokensData());
    }

    private void OnSortButtonClicked()
    {
        if (!_grid.CanSort)
            return;
        DataFolder.WriteTogether();
        var (currency, price) = (ConstantsConfig.SortingConfig.CurrencyOn(GameContainer), ConstantsConfig.SortingConfig.Price);
        if (currency == Currency.Unknown || PlayerDataManager.TrySpend(price, currency, GamePlacement.MergeSorting, CurrencyBarUpdateType.Apply))
            _grid.SortAll();
        else
            OpenNotEnoughView(currency, price);
    }
}
