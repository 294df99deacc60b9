/*
 * Rows are prepared before the popup opens: OnBeforeOpenStartAsync loads the records,
 * FillListContent turns them into hidden headings and rows, and OnOpenStart then starts their
 * animations through ShowRows. A retry goes through the same steps by itself, since OnOpenStart
 * has already run. CreatePlayersData merges the real records with the saved neighbours and is also
 * used by the exchange popup, so its order decides the place shown in both. The season's timer
 * drives the countdown and closes the popup when it elapses.
 */
using Lumora.Localization;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Tutorials;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>
/// The leaderboard of the cup. It shows which players will move to a higher league, which will stay, and which will move to a lower one.
/// </summary>
public sealed class ChampionsCupEventLeaderboardPopup : Popup
{
    /// <summary>
    /// IsPlayer selects the key of the row in FillListContent and lets the exchange popup find the
    /// player.
    /// </summary>
    public readonly record struct PlayerData(bool IsPlayer, string DisplayName, int Score);

    private const string HeadingUp = "ChampionsCupPromotionLeaderboardGroupView", HeadingStay = "ChampionsCupMidTableLeaderboardGroupView",
        HeadingDown = "ChampionsCupDemotionLeaderboardGroupView";
    private const string OwnRow = "ChampionsCupCurrentPlayerLeaderboardItem", OtherRow = "ChampionsCupOtherPlayerLeaderboardItemView";
    /// <summary>The time between the appearance of two rows, in seconds. Rows beyond the edge of the screen appear without it.</summary>
    private const float RowStep = 0.045f;
    /// <summary>
    /// From index 12 on, rows share one delay: 0.15 + 12 * 0.045 = 0.69 seconds.
    /// </summary>
    private const int StaggeredRows = 12;

    [Stored] private ShinyButton _tradeButton = null!;
    [Stored] private Image _leagueImage = null!;
    [Stored] private Text _ribbonText = null!, _timerText = null!, _promotionText = null!;
    [Stored] private BaseUiButton _infoButton = null!, _retryButton = null!;
    [Stored] private VerticalListView _listView = null!;
    /// <summary>The animations of all headings and rows of the leaderboard, which are played one after the other.</summary>
    [Stored] private AnimationsSet _listElementsAnimationsSet = null!;
    [Stored] private LoadingInterfaceHandler _loadingInterfaceHandler = null!;

    /// <summary>
    /// Set at each opening. While true, BackPressed leads to the flow popup instead of simply
    /// closing.
    /// </summary>
    private bool _openedDuringTutorial;
    /// <summary>
    /// The countdown that this popup has subscribed to. It is kept here because <see cref="ChampionsCupEventManager"/> may have another one by the
    /// time the popup closes.
    /// </summary>
    private Timer? _timer;

    public ShinyButton TradeButton => _tradeButton;

    /// <summary>
    /// Returns all players on the leaderboard, the best first. Neighbours fill the places that no player has. If there are too many neighbours, the
    /// weakest are removed for good.
    /// </summary>
    public static List<PlayerData> CreatePlayersData(LeaderboardRecordList records)
    {
        // May be null when the player has no record. Then no entry is marked as the player, and
        // new neighbours are created for a score of 0.
        var own = ChampionsCupEventManager.FindOwn(records);
        List<PlayerData> players = [.. records.Records.Select(record =>
            new PlayerData(record == own, ChampionsCupEventManager.ReadMetadata(record)?.DisplayName ?? "", ChampionsCupEventManager.ReadScore(record)))];
        // For example, a division of 20 with 3 records leaves 17 free places. More records than
        // places give 0, not a negative number.
        var free = Math.Max(0, DivisionPlayersAmount - players.Count);
        if (ChampionsCupEventDataManager.LeaderboardBotsData.Count < free)
            ChampionsCupEventManager.CreateLeaderboard(free, own is null ? 0 : ChampionsCupEventManager.ReadScore(own));

        // Read only after CreateLeaderboard, which may have replaced the saved neighbours.
        var neighbours = ChampionsCupEventDataManager.LeaderboardBotsData;
        if (neighbours.Count > free)
        {
            neighbours = [.. neighbours.OrderByDescending(static neighbour => neighbour.CurrentScore).Take(free)];
            // The saved time and player score are passed back as they were, so only the list is
            // shortened.
            ChampionsCupEventDataManager.OnLeaderboardBotsUpdated(
                DateTimeConverter.ToDateTime(ChampionsCupEventDataManager.LastLeaderboardBotsUpdateTime), ChampionsCupEventDataManager.LastLeaderboardBotsUpdatePlayerScore, neighbours);
        }
        players.AddRange(neighbours.Select(static neighbour => new PlayerData(false, neighbour.Name, neighbour.CurrentScore)));
        // The sort is stable, so at equal scores real players stand before neighbours. An index in
        // this list is a place counted from 0.
        return [.. players.OrderByDescending(static player => player.Score)];
    }

    /// <summary>Creates the headings and rows. They stay hidden until <see cref="ShowRows"/>.</summary>
    public async Task FillListContent(LeaderboardRecordList records)
    {
        // Places and names come from this one list, so the rows agree with each other even if
        // scores change during the wait.
        var (league, players, alive) = (ChampionsCupEventManager.LeagueType, CreatePlayersData(records), Alive);
        var data = GetLeagueData(league);
        List<(string Key, int Place)> lines = [];
        // With 20 places, of which 5 promote, 10 stay and 5 relegate, the zones cover the indexes
        // 0 to 4, 5 to 14 and 15 to 19. The last zone is counted back from the total.
        AddZone(HeadingUp, 0, data.PromotionPlaces);
        AddZone(HeadingStay, data.PromotionPlaces, data.MidTablePlaces);
        AddZone(HeadingDown, data.TotalPlaces - data.RelegationPlaces, data.RelegationPlaces);

        // WhenAll keeps the order of the requests, which lets Zip below pair each view with its
        // line.
        var views = await Task.WhenAll(lines.Select(static line => AddressableRecycler.Get<ListElement>(line.Key)));
        if (alive.IsCancellationRequested)
        {
            // These views are not in the list yet, so clearing it on close would not release them.
            foreach (var view in views)
                AddressableRecycler.Release(view);
            return;
        }
        foreach (var (view, line) in views.Zip(lines))
        {
            // Headings carry the place -1 and must not reach this lookup. The type check keeps
            // them out.
            if (view is LeaderboardItemView row)
                row.Init(league, line.Place, players[line.Place].DisplayName, players[line.Place].Score);
            if (view is CurrentPlayerLeaderboardItemView)
                _listView.AddFloating(view);
            else
                _listView.Add(view);
            if (AnimationOf(view) is not { } animation)
                continue;
            animation.Hide();
            _listElementsAnimationsSet.Add(animation);
        }

        void AddZone(string heading, int from, int places)
        {
            // A zone without places gets no heading either, such as promotion in a league that has
            // none.
            if (places < 1)
                return;
            lines.Add((heading, -1));
            // Cut off at the number of players, so a short leaderboard leaves a heading with fewer
            // rows or none.
            for (var place = from; place < Math.Min(from + places, players.Count); place++)
                lines.Add((players[place].IsPlayer ? OwnRow : OtherRow, place));
        }
    }

    public override void BackPressed()
    {
        // During the tutorial, a press before the popup is fully open does nothing.
        if (!_openedDuringTutorial)
            base.BackPressed();
        else if (ViewState == ViewState.Opened)
            BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.ChampionsCupEvent }, closeLast: true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _tradeButton.Click += OnTradeButtonClicked;
        _infoButton.Click += OnInfoButtonClicked;
        _retryButton.Click += () => OnRetryButtonClicked().Forget();
    }

    /// <summary>
    /// Both tasks must finish before the opening goes on, so the rows exist when OnOpenStart calls
    /// ShowRows.
    /// </summary>
    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => Task.WhenAll(_leagueImage.ShowLeague(ChampionsCupEventManager.LeagueType), Load());

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _openedDuringTutorial = !TutorialController.IsStepCompleted(TutorialId.ChampionsCupEvent);
        var league = ChampionsCupEventManager.LeagueType;
        _ribbonText.Value = TextLocalization.GetTranslations($"Popup/ChampionsCupEventLeaderboardPopup/RibbonText/{league}");
        // Diamond has no league above it. Elsewhere the next higher league is league - 1, because
        // better leagues have lower values.
        _promotionText.Value = league == LeagueType.Diamond
            ? ""
            : Texts.Popup.ChampionsCupEventLeaderboardPopup.PromotionText(GetLeagueData(league).PromotionPlaces, ChampionsCupEventSpritesStorage.GetLeagueQuad(league - 1));
        _timer = ChampionsCupEventManager.Timer;
        if (_timer is { } timer)
        {
            timer.Tick += OnTimerTicked;
            timer.Elapsed += OnTimerElapsed;
            // Fills in the countdown at once instead of leaving it stale until the first tick.
            OnTimerTicked(timer.TimeLeft);
        }
        ShowRows();
        // The season may have ended while the records were being loaded.
        if (!ChampionsCupEventManager.IsRunning)
            OnTimerElapsed();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _listElementsAnimationsSet.DoHide(0).Forget();
        if (_timer is not { } timer)
            return;
        // Done at the start of closing, so a timer that elapses during the closing animation does
        // not ask for another close.
        timer.Tick -= OnTimerTicked;
        timer.Elapsed -= OnTimerElapsed;
        _timer = null;
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _loadingInterfaceHandler.OnPopupClosed();
        _leagueImage.HideLeague();
        _listElementsAnimationsSet.Clear();
        // The rows are removed only now, because they are still being animated out after
        // OnCloseStart.
        _listView.Clear();
    }

    private static AnimationsSet? AnimationOf(ListElement? view) => view switch
    {
        LeaderboardItemView row => row.AnimationsSet,
        LeaderboardGroupView heading => heading.AnimationsSet,
        _ => null,
    };

    private async Task Load()
    {
        // Without records the list stays empty, and the retry button can start another attempt.
        if (await _loadingInterfaceHandler.Load() is { } records)
            await FillListContent(records);
    }

    /// <summary>Lets the headings and rows appear one after the other.</summary>
    private void ShowRows()
    {
        for (var i = 0; i < _listView.Count; i++)
            AnimationOf(_listView.Items[i])?.DoShow(0.15f + Math.Min(i, StaggeredRows) * RowStep).Forget();
    }

    private void OnTradeButtonClicked() => PopupManager.Open<ChampionsCupEventCupsExchangePopup>(null, closeLast: false);

    private void OnInfoButtonClicked() =>
        BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.ChampionsCupEvent, IsUserCaused = true }, closeLast: true);

    private async Task OnRetryButtonClicked()
    {
        var alive = Alive;
        using var input = new BlockerScope(LayerHelper.Popup, true);
        if (await _loadingInterfaceHandler.Load() is not { } records || alive.IsCancellationRequested)
            return;
        await FillListContent(records);
        // FillListContent returns early if the popup closes while the views load, so this has to
        // be checked again.
        if (!alive.IsCancellationRequested)
            ShowRows();
    }

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = DateTimeConverter.ToStringAdvancedTimeFormat(timeLeft.TotalSeconds);

    private void OnTimerElapsed() => CloseOnceOpen().Forget();

    private async Task CloseOnceOpen()
    {
        // The season can end while the popup is still opening, so the close waits for that to
        // finish. The token ends the wait if the popup goes away first.
        await Wait.Until(() => ViewState == ViewState.Opened, Alive);
        Close();
    }
}
