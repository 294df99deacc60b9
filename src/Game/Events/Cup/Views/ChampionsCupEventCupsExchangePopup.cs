/*
 * Opening the popup and completing a purchase both lead to UpdateNumbers, which writes the current
 * lot's price and amount at once and then loads the leaderboard records to fill in the player's
 * row. The lot follows from the number of lots already bought, so a purchase changes the next
 * offer. OnOpenStart subscribes to the season's timer and OnCloseComplete unsubscribes; when the
 * timer elapses in between, CloseAll is called.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>Sells cups in offers that become more and more expensive, and shows the player's place on the leaderboard.</summary>
public sealed class ChampionsCupEventCupsExchangePopup : Popup
{
    [Stored] private Text _cupsAmountText = null!, _tradeButtonText = null!;
    [Stored] private ShinyButton _tradeButton = null!;
    [Stored] private CurrentPlayerLeaderboardItemView _playerView = null!;

    private Currency[] _shownCurrencies = [];
    private Timer? _timer;
    // Number of the latest refresh. Only its result is shown.
    private int _refresh;

    public ShinyButton TradeButton => _tradeButton;
    /// <summary>
    /// Worked out again at each read, so its value can differ before and after a purchase.
    /// </summary>
    public static ExchangeLotConfig CurrentLot => GetExchangeLotConfig(ChampionsCupEventDataManager.BoughtCupLots);

    protected override void OnCreate()
    {
        base.OnCreate();
        _tradeButton.Click += () => OnTradeButtonClicked().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _playerView.OnReceived();
        _timer = ChampionsCupEventManager.Timer;
        if (_timer is { } timer)
            timer.Elapsed += OnTimerElapsed;
        _tradeButton.StartPunch(3);
        UpdateNumbers().Forget();
    }

    protected override Task DoShow()
    {
        // The currencies must be read before the top bar is changed, because DoHide gives them
        // back to it.
        _shownCurrencies = MainTopBar.GetShowedCurrencies();
        return Task.WhenAll(
            MainTopBar.Instance?.DoShow(LayerHelper.Popup, showSettings: false, showShop: false, showOffer: false, CurrentLot.Currency) ?? Task.CompletedTask,
            base.DoShow());
    }

    protected override Task DoHide()
    {
        var hasShop = BasePage.TopPage is MainPage or MergePage;
        return Task.WhenAll(
            MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: false, showShop: hasShop, showOffer: hasShop, _shownCurrencies) ?? Task.CompletedTask,
            base.DoHide());
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _tradeButton.StopPunch();
        _playerView.OnReleased();
        if (_timer is { } timer)
            timer.Elapsed -= OnTimerElapsed;
        _timer = null;
    }

    private async Task UpdateNumbers()
    {
        // Taken before the wait, so that the code after it can tell whether a newer refresh has
        // begun or the popup has closed in the meantime.
        var (refresh, alive, deal) = (++_refresh, Alive, CurrentLot);
        _cupsAmountText.Value = $"+{deal.Cups}";
        _tradeButtonText.Value = $"{Texts.Popup.ChampionsCupEventCupsExchangePopup.Trade} <s=1.2><q={deal.Currency}></s>{deal.CurrencyAmount}";
        // This row stays if loading fails or the player is not among the records.
        _playerView.SetEmpty(PlayerDataManager.Name);
        if (await ReadRecords() is not { } records || refresh != _refresh || alive.IsCancellationRequested)
            return;
        // This can create or drop saved neighbours, so it runs only once the result is known to be
        // wanted.
        var players = ChampionsCupEventLeaderboardPopup.CreatePlayersData(records);
        if (players.FindIndex(static player => player.IsPlayer) is >= 0 and var place)
            _playerView.Init(ChampionsCupEventManager.LeagueType, place, players[place].DisplayName, players[place].Score);
    }

    private static async Task<LeaderboardRecordList?> ReadRecords()
    {
        try
        {
            return await ICupKeeper.Current.GetRecords(LeaderboardId, DivisionPlayersAmount);
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"Loading leaderboard records error: {e.Message}");
            return null;
        }
    }

    private async Task OnTradeButtonClicked()
    {
        if (!PlayerDataManager.IsEnough(CurrentLot.CurrencyAmount, CurrentLot.Currency))
        {
            Shortage.Explain(CurrentLot.CurrencyAmount, CurrentLot.Currency);
            return;
        }
        // Held until this method returns, which spans the whole purchase. The refresh at the end
        // is not awaited, so loading the leaderboard does not prolong it.
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var alive = Alive;
        await ChampionsCupEventManager.OnCupsTraded();
        if (!alive.IsCancellationRequested)
            UpdateNumbers().Forget();
    }

    private static void OnTimerElapsed() => CloseAll(null);
}
