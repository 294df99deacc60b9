/*
 * Plays the cup against a running server whose clock, answers and availability the tests control.
 * Open moves both clocks to the middle of a season and waits until the cup runs, and most tests
 * start from there. They then trade, score, restart or let a season end, and compare the game's
 * bucks, cups and leagues with each other or with the score on the server. A flag turns the game
 * into one without a server, which takes effect with the next Restart.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Online;
using Lumora.Scenes;
using Newtonsoft.Json.Linq;
using static Lumora.Events.ChampionsCupEventConfig;
using Cup = Lumora.Events.ChampionsCupEventManager;

namespace Lumora.Tests;

/// <summary>Tests the cup of a game that has a server.</summary>
public class ServedCupTests : ServedGameTest
{
    private bool _isInTown;

    protected override GameOptions Options => _isInTown ? base.Options with { Server = null } : base.Options;

    /// <summary>
    /// The instance is shared by the tests, so the flag must not outlive the one that set it.
    /// </summary>
    [TearDown]
    public void GetTheServerBack() => _isInTown = false;

    [Test]
    public void TheServerDecidesAlsoWhileItIsAway()
    {
        Pass(5);
        Open();
        Assert.That((Cup.IsRunning, Cup.LeagueType, ChampionsCupEventDataManager.LeaderboardBotsData.Count), Is.EqualTo((true, LeagueType.Bronze, 29)));

        PlayerDataManager.Set(10000, Currency.Bucks, CurrencyBarUpdateType.None);
        Server.Trouble = static line => line.StartsWith("POST leaderboards") ? 500 : null;
        Run.Play(Cup.OnCupsTraded);
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Cups), Is.EqualTo((10000, 0)), "what the server does not take costs nothing");
        Server.Trouble = null;
        Run.Play(Cup.OnCupsTraded);
        // One lot costs 500 bucks and brings 30 cups. The refused attempt before it has left no
        // trace.
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Cups, ChampionsCupEventDataManager.BoughtCupLots), Is.EqualTo((9500, 30, 1)));

        ExpectedErrors.Add("[ChampionsCupEvent] Error fetching leaderboard records!");
        ExpectedErrors.Add("[Backend] ");
        Server.Stop();
        Run.Play(Cup.FetchEventData);
        // With the server away the fetch gives up: the cup neither runs nor loads until the game's
        // own next attempt.
        Assert.That((Cup.IsRunning, Cup.IsLoading), Is.EqualTo((false, false)));
        Server.Start();
        Pass(125);
        Assert.That((Cup.IsRunning, PlayerDataManager.Cups), Is.EqualTo((true, 30)), "it tries again by itself");

        // Both clocks move by the same week, so that game and server agree that the season is
        // over.
        Server.MoveClock(TimeSpan.FromDays(7));
        Player.SetDate(Clock.UtcNow.AddDays(7));
        Pass(5);
        Run.Play(static () => Wait.Until(static () => Cup.Results.Any(), Game.Running));
        Assert.That((Cup.GetPlace(Cup.Results.Single()), Cup.LeagueType, PlayerDataManager.Cups), Is.EqualTo((1, LeagueType.Silver, 0)));
    }

    [Test]
    public void AGameWhoseClockIsAheadJoinsTheSeasonThatTheServerBegins()
    {
        Pass(5);
        Open();
        // Open has set both clocks alike, so the difference to the game's clock puts the server
        // five minutes before the end. The game stands one second before it and passes it first.
        Server.MoveClock(Cup.EndTimeUtc.AddMinutes(-5) - Clock.UtcNow);
        Player.SetDate(Cup.EndTimeUtc.AddSeconds(-1));
        Pass(5);
        // For the game the season is over, but the server has not begun the next one, so it keeps
        // loading.
        Assert.That((Cup.IsRunning, Cup.IsLoading), Is.EqualTo((false, true)));

        Server.MoveClock(TimeSpan.FromMinutes(10));
        Pass(40);
        Assert.That((Cup.IsRunning, Cup.LeagueType, ChampionsCupEventDataManager.PreviousLeagueType), Is.EqualTo((true, LeagueType.Silver, LeagueType.Bronze)));
        // The single record is the player's own entry in the new season's table.
        Run.Play(static async () => Assert.That((await BackendManager.GetLeaderboardRecords(LeaderboardId, 30)).Records, Has.Length.EqualTo(1)));
    }

    /// <summary>The local clock is some minutes behind that of the server, or a year.</summary>
    [Test]
    public void AGameWhoseClockIsBehindNamesAndPaysTheLeagueThatThePlayerWasIn([Values(10, 52 * 7 * 24 * 60)] int minutes, [Values] bool isRestarted)
    {
        // The two parameters give four runs. The longer delay is 52 whole weeks, or 524160
        // minutes. The server is a minute into the new season, while by its own clock the game is
        // still before the end of the old one.
        Pass(5);
        Open();
        Run.Play(static () => BackendManager.UpdateLeaderboardRecord(LeaderboardId, 500));
        var end = Cup.EndTimeUtc;
        Server.MoveClock(end.AddMinutes(1) - Clock.UtcNow);
        Player.SetDate(end.AddMinutes(-minutes));
        if (isRestarted)
        {
            Restart();
            Run.Play(static () => Wait.Until(static () => Cup.IsRunning, Game.Running));
        }
        MailService.FetchMails();
        Run.Play(static () => Wait.Until(ChampionsCupEventEndAction.IsActiveAction, Game.Running));
        // These ten cups count for the new season already, before the prize of the old one is
        // claimed.
        Run.Play(static () => BackendManager.UpdateLeaderboardRecord(LeaderboardId, 10));
        // Not awaited, as the test itself has to tap the button in the popup that this opens.
        ChampionsCupEventEndAction.PerformStatic().Forget();
        Run.Play(TrialGifts.Opened<ChampionsCupEventEndPopup>);
        // The season follows the server: its end is a week after the old one, although the local
        // clock has not reached even that.
        Assert.That((Cup.LeagueType, ChampionsCupEventDataManager.PreviousLeagueType, Cup.EndTimeUtc), Is.EqualTo((LeagueType.Silver, LeagueType.Bronze, end.AddDays(7))));
        var gems = PlayerDataManager.Gems;
        Run.Play(() => Player.Tap("Claim"));
        Assert.That((PlayerDataManager.Gems - gems, Cup.Results.Count()), Is.EqualTo((25, 0)));

        // The new season goes on unchanged after the next launch.
        Restart();
        Run.Play(static () => Wait.Until(static () => Cup.IsRunning, Game.Running));
        // After the claim the previous league has caught up with the current one, so no old prize
        // is offered again.
        Assert.That((Cup.LeagueType, ChampionsCupEventDataManager.PreviousLeagueType, PlayerDataManager.Cups), Is.EqualTo((LeagueType.Silver, LeagueType.Silver, 10)));
    }

    /// <summary>
    /// The server takes the cups but its answer does not arrive, so the game cannot tell whether
    /// the trade went through. Either a restart or a second press has to settle that same trade. If
    /// the press bought another lot, there would be 60 cups and 9000 bucks.
    /// </summary>
    [Test]
    public void ATradeWhoseAnswerIsLostIsPaidOnce([Values] bool isRestarted)
    {
        Pass(5);
        Open();
        PlayerDataManager.Set(10000, Currency.Bucks, CurrencyBarUpdateType.None);
        Server.LosesAnswers = true;
        Run.Play(Cup.OnCupsTraded);
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Cups), Is.EqualTo((10000, 0)), "nobody knows yet");
        Server.LosesAnswers = false;
        if (isRestarted)
        {
            Restart();
            Run.Play(static () => Wait.Until(static () => Cup.IsRunning, Game.Running));
        }
        else
            Run.Play(Cup.OnCupsTraded);
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Cups, ChampionsCupEventDataManager.BoughtCupLots, OnServer), Is.EqualTo((9500, 30, 1, "30")));
    }

    [Test]
    public void WhileADealIsOnItsWayNothingElseCanBePressed()
    {
        Pass(5);
        Open();
        PlayerDataManager.Set(10000, Currency.Bucks, CurrencyBarUpdateType.None);
        BasePopup.Open<ChampionsCupEventCupsExchangePopup>();
        Run.Play(async () =>
        {
            // The place is remembered beforehand, so that the same spot can be probed while the
            // deal is under way.
            var place = Player.PlaceOf((await TrialGifts.Opened<ChampionsCupEventCupsExchangePopup>()).TradeButton.Object);
            await Wait.Seconds(1, Game.Running);
            await Player.Tap(place);
            // Right after the tap nothing at this spot can be hit and nothing is paid. A second
            // later the deal is done and the controls are back.
            Assert.That((PlayerDataManager.Bucks, CameraManager.Raycast(place).Controls.Length), Is.EqualTo((10000, 0)));
            await Wait.Seconds(1, Game.Running);
            Assert.That((PlayerDataManager.Bucks, CameraManager.Raycast(place).Controls.Length > 0), Is.EqualTo((9500, true)));
        });
    }

    [Test]
    public void TheButtonAtHomeAnswersOnceATableIsLookedFor()
    {
        ExpectedErrors.Add("[ChampionsCupEvent] Error fetching leaderboard");
        ExpectedErrors.Add("[Backend] ");
        Server.Stop();
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            TrialCup.Open();
            await GoToBoard();
            await GoHome();
            await Wait.Until(static () => !Cup.IsLoading, Game.Running);
            var button = BasePage.GetPage<MainPage>()!.GetBelow<ChampionsCupEventButton>()!;
            await Player.Tap(Player.PlaceOf(button.Object));
            await Wait.Seconds(1, Game.Running);
            // No table is being looked for after the failed start, so the tap opens nothing.
            Assert.That(BasePopup.IsStackEmpty);
            // Not awaited, so that the button is pressed while the search is still running.
            Cup.FetchEventData().Forget();
            button.OnClick();
            await Player.See("Retry", 20);
            Server.Start();
            await Player.Tap("Retry");
            await TrialGifts.Opened<ChampionsCupEventLeaderboardPopup>();
        });
    }

    /// <summary>
    /// After 0 days the season is the same and the 300 cups are still there. After 7 days a new one
    /// has begun: the league stays Golden, the cups are 0 and there is no result to show.
    /// </summary>
    [TestCase(0, 300)]
    [TestCase(7, 0)]
    public void WhoTriesAServerAndComesBackFindsTheTownsCupAsItWas(int days, int cups)
    {
        _isInTown = true;
        Restart();
        Pass(5);
        Open();
        TrialCup.MoveTo(LeagueType.Golden);
        TrialCup.Score(300);

        ComeBack(isInTown: false, 0);
        // The cup on the server starts from scratch, whatever was reached without it.
        Assert.That((Cup.LeagueType, PlayerDataManager.Cups), Is.EqualTo((LeagueType.Bronze, 0)));
        ComeBack(isInTown: true, days);
        Assert.That((Cup.LeagueType, PlayerDataManager.Cups, Cup.Results.Count()), Is.EqualTo((LeagueType.Golden, cups, 0)));

        // This time the season is won, which leads from Golden to Diamond.
        TrialCup.Score(5000);
        ComeBack(isInTown: true, 7);
        Assert.That((Cup.GetPlace(Cup.Results.Single()), ChampionsCupEventDataManager.PreviousLeagueType, Cup.LeagueType), Is.EqualTo((1, LeagueType.Golden, LeagueType.Diamond)));

        // The flag is set first because the options have to be in place when the game starts. The
        // days pass with the restart.
        void ComeBack(bool isInTown, int days)
        {
            _isInTown = isInTown;
            Restart(TimeSpan.FromDays(days));
            Run.Play(static () => Wait.Until(static () => Cup.IsRunning, Game.Running));
        }
    }

    [Test]
    public void CupsThatTheServerDidNotTakeAreSentLaterAndTogether()
    {
        TrialCup.WinWithEachTap();
        Pass(5);
        TrialBoard.Save("M4");
        Open();
        Run.Play(GoToBoard);
        Server.Trouble = static line => line.StartsWith("POST leaderboards") ? 500 : null;
        var before = Sent.Count();
        Run.Play(async () =>
        {
            // The first tap only selects the generator.
            for (var tap = 0; tap < 5; tap++)
            {
                await Player.TapCell(0, 0);
                await Wait.Seconds(0.5, Game.Running);
            }
        });
        // Four of the five taps count, at ten cups each. The game shows them although the server
        // has refused them so far.
        Assert.That(PlayerDataManager.Cups, Is.EqualTo(40));
        // From now on the server accepts cups, but its first answer is lost.
        (Server.Trouble, Server.LosesAnswers) = (null, true);
        // OnServer asks with GET and a login of its own, so this polling does not add to the
        // requests counted in Sent.
        Run.Play(() => Wait.Until(() => OnServer != "0", Game.Running));
        Server.LosesAnswers = false;
        Pass(20);
        // Few requests for four wins show that cups are gathered and not retried one by one. The
        // total of 40 shows that resending after the lost answer does not count them twice.
        Assert.That(Sent.Count() - before, Is.InRange(2, 6));
        Assert.That(OnServer, Is.EqualTo("40"));
    }

    /// <summary>The player's score on the server.</summary>
    private string OnServer => (string)JObject.Parse(Server.Ask($"GET leaderboards/{LeaderboardId}/records?limit=1", Server.LogIn(BackendManager.DeviceId)).Body)["records"]![0]!["score"]!;

    /// <summary>
    /// Evaluated anew at each use, so a count taken earlier can be subtracted from a later one.
    /// </summary>
    private IEnumerable<string> Sent => Server.Requests.Select(static request => request.Line).Where(static line => line.StartsWith("POST leaderboards"));

    private void Open()
    {
        // The middle of a season on both clocks, so that the player is not too late to join it.
        var now = DateTime.UtcNow;
        // Noon of the Wednesday in the week after the coming one, or in seven days if today is a
        // Wednesday. From a Friday it is (3 - 5 + 7) % 7 + 7 = 12 days. The clocks thus move
        // forward on any day.
        var wednesday = now.Date.AddDays((DayOfWeek.Wednesday - now.DayOfWeek + 7) % 7 + 7).AddHours(12);
        // MoveClock takes a distance and SetDate a moment. Both come from the same reading of the
        // time, so the two clocks agree afterwards.
        Server.MoveClock(wednesday - now);
        Player.SetDate(wednesday);
        TrialCup.Open();
        Run.Play(static () => Wait.Until(static () => Cup.IsRunning, Game.Running));
    }
}
