/*
 * Plays seasons of the cup under a clock that the tests set, and checks places, prizes, leagues
 * and cups afterwards. Begin opens the cup and initializes it, Score earns cups, and MoveTo or
 * Restart then carries the game past a season's end, either running or closed. The outcome is read
 * from the static managers through Town, Places and Neighbours. A Restart has to be followed by
 * another Begin before the cup is looked at.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Scenes;
using static Lumora.Events.ChampionsCupEventConfig;
using Cup = Lumora.Events.ChampionsCupEventManager;
using Saved = Lumora.Events.ChampionsCupEventDataManager;

namespace Lumora.Tests;

/// <summary>Tests the cup without a server. Its seasons change on Mondays at midnight UTC.</summary>
public class CupTests : GameTest
{
    /// <summary>
    /// The season that runs on the set-up's Wednesday ends at this moment, and the next one ends
    /// seven days later.
    /// </summary>
    private static readonly DateTime Monday = new(2026, 3, 9, 0, 0, 0, DateTimeKind.Utc);

    private static TownCupDataManager.TownCupData Town => TownCupDataManager.Instance.Data;
    /// <summary>
    /// Reads the results anew at each use. A result without a place makes the test fail here with
    /// an exception.
    /// </summary>
    private static IEnumerable<int> Places => Cup.Results.Select(static mail => Cup.GetPlace(mail)!.Value);
    /// <summary>
    /// Copies the scores into a new array, so a table kept in a variable stays as it was while the
    /// neighbours go on scoring.
    /// </summary>
    private static int[] Neighbours => [.. Saved.LeaderboardBotsData.Select(static neighbour => neighbour.CurrentScore)];

    [SetUp]
    public void BeginOnWednesday() => Clock.SetUtcNow(TrialCup.Wednesday);

    /// <summary>
    /// In the first row a season lasts the full 168 hours, although only 158 lie between its start
    /// at 10:00 and the next Monday. In the second, the very moment of a change still belongs to
    /// the season that ends. In the third, the start is a Saturday two days before the Monday, so
    /// seasons begin on the 3rd, 5th and 7th, and the 8th falls into the last of these.
    /// </summary>
    [TestCase("2026-01-05T10:00:00Z", "0 0 * * 1", "2026-01-21T12:00:00Z", "2026-01-19T10:00:00Z", 7 * 24)]
    [TestCase("2026-01-05T00:00:00Z", "0 0 * * 1", "2026-01-19T00:00:00Z", "2026-01-12T00:00:00Z", 7 * 24)]
    [TestCase("2026-01-03T00:00:00Z", "0 0 * * 1", "2026-01-08T12:00:00Z", "2026-01-07T00:00:00Z", 2 * 24)]
    [TestCase("2026-01-05T00:00:00Z", "*/10 * * * *", "2026-12-05T10:15:00Z", "2026-12-05T10:10:00Z", 1 / 6.0)]
    public void SeasonsFollowEachOtherAllAsLongAsTheFirst(string start, string schedule, string now, string season, double hours)
    {
        // Parse turns a time with Z into the computer's local time, so it is converted back to
        // make the test independent of the zone it runs in.
        Clock.SetUtcNow(DateTime.Parse(now).ToUniversalTime());
        var (from, to) = Cup.CalculateSeasonDates(start, schedule);
        Assert.That((from, (to - from).TotalHours), Is.EqualTo((DateTime.Parse(season).ToUniversalTime(), hours)));
        // A start with an offset other than Z is refused, even though it names a definite moment.
        Assert.Throws<FormatException>(() => Cup.CalculateSeasonDates("2026-01-05T00:00:00+01:00", schedule));
    }

    /// <summary>
    /// With 29 neighbours the table has 30 places. 5000 cups beat them all and lead up to Silver,
    /// while no cups leave the player last and in Bronze.
    /// </summary>
    [TestCase(5000, 1, LeagueType.Silver, 25)]
    [TestCase(0, 30, LeagueType.Bronze, 0)]
    public void ThePlaceInTheTableIsThePlaceThatIsPaid(int cups, int place, LeagueType league, int gems)
    {
        Begin();
        Assert.That((Cup.IsRunning, Cup.LeagueType, PlayerDataManager.Cups, Neighbours.Length, Saved.IsStartScreenSeen), Is.EqualTo((true, LeagueType.Bronze, 0, 29, false)));
        Score(cups);
        Assert.That(PlayerDataManager.Cups, Is.EqualTo(cups));

        MoveTo(Monday.AddMinutes(1));
        Assert.That((Places.Single(), Cup.LeagueType, Saved.PreviousLeagueType, PlayerDataManager.Cups), Is.EqualTo((place, league, LeagueType.Bronze, 0)));
        // The prize comes from Bronze, the league the season was played in, also when the player
        // has just risen. Places count from 1 and the list from 0, and a place beyond the list's
        // end pays 0.
        Assert.That(GetLeagueData(LeagueType.Bronze).RewardConfigs.ElementAtOrDefault(place - 1)?.CurrencyReward.Amount ?? 0, Is.EqualTo(gems));
        // The new season starts with neighbours at zero and ends a week after the last.
        Assert.That((Neighbours.Sum(), Saved.LastEndDate), Is.EqualTo((0, Monday.AddDays(7))));
    }

    [Test]
    public void ASeasonThatEndsWhileTheGameIsClosedIsPlayedToItsEnd()
    {
        Begin();
        Score(300);
        MoveTo(Monday.AddMinutes(-1));
        var table = Neighbours;
        // The player has earned nothing for some time, while the neighbours' scores have grown.
        Assert.That(table, Has.All.GreaterThan(0));
        // Only higher scores count, so a neighbour with exactly 300 would stand behind the player.
        // With one minute of the season left, this table serves as the final one.
        var place = 1 + table.Count(static score => score > 300);
        Restart(TimeSpan.FromDays(20));
        Begin();
        // Changes on 9, 16 and 23 March have passed by now, but only the season that was played
        // has a result. The current one ends on the 30th.
        Assert.That((Places.Single(), Neighbours.Max(), Cup.EndTimeUtc), Is.EqualTo((place, Neighbours.Max(), new DateTime(2026, 3, 30))));
    }

    [Test]
    public void WhoComesTooLateBeginsWithTheNextSeason()
    {
        // Ten hours before the end are too few to join. After the restart nine are left, and
        // joining is still denied.
        Clock.SetUtcNow(Monday.AddHours(-10));
        Cup.Init();
        TrialCup.Open();
        Run.Step(3);
        Assert.That((Cup.IsRunning, Cup.IsJoiningDenied, Cup.IsLoading), Is.EqualTo((false, true, false)));
        Restart(TimeSpan.FromHours(1));
        Begin();
        Assert.That(Cup.IsJoiningDenied);
        // The next season starts in the running game, without another Begin. Nothing was played
        // before, so there is no result.
        MoveTo(Monday.AddSeconds(2));
        Assert.That((Cup.IsRunning, Cup.IsJoiningDenied, Places.Count()), Is.EqualTo((true, false, 0)));
    }

    [Test]
    public void AClockThatWasAheadPaysNoSeasonTwice([Values(1, 52)] int weeks)
    {
        Begin();
        Score(5000);
        Restart(TimeSpan.FromDays(7 * weeks));
        Begin();
        // The date ahead has closed the first season and paid for it.
        Assert.That(Places, Is.EqualTo([1]));
        Restart(TimeSpan.FromDays(-7 * weeks));
        Begin();
        Assert.That(Cup.IsRunning);
        MoveTo(Monday.AddMinutes(1));
        // The same season now ends by the right date as well. The number of results stays at 1,
        // but the cup still moves on to the next season.
        Assert.That((Places.Count(), Cup.IsRunning, Saved.LastEndDate), Is.EqualTo((1, true, Monday.AddDays(7))));
        Score(5000);
        MoveTo(Monday.AddDays(7).AddMinutes(1));
        Assert.That(Places, Is.EqualTo([1, 1]), "the next season counts again");
    }

    [Test]
    public void WhatThePlayerScoresUnderADateAheadJoinsTheRestOnTheNextDay()
    {
        Begin();
        Score(5000);
        Restart(TimeSpan.FromDays(7));
        Begin();
        Score(300);
        Restart(TimeSpan.FromDays(-7));
        Begin();
        // After the return the result and the 300 cups of the later season are kept for the time
        // being, since it isn't known yet which of the two dates is wrong.
        Assert.That((Places.Single(), PlayerDataManager.Cups), Is.EqualTo((1, 300)), "today's date may be the wrong one");
        Restart(TimeSpan.FromDays(1));
        Begin();
        // One day later the earlier date is believed. The result is withdrawn, the first season
        // runs again until Monday, and its 5000 cups are joined by the 300 scored under the later
        // date.
        Assert.That((Places.Count(), PlayerDataManager.Cups, Saved.LastEndDate, Neighbours.Length), Is.EqualTo((0, 5300, Monday, 29)));
    }

    [Test]
    public void TheWeakestNeighboursMakeRoomForGood()
    {
        Begin();
        MoveTo(Monday.AddHours(-1));
        // Two of the three records below belong to other players, so two of the 29 neighbours have
        // to go: 27 + 3 makes 30 rows.
        var best = Neighbours.OrderDescending().Take(27).ToArray();
        var players = ChampionsCupEventLeaderboardPopup.CreatePlayersData(new(
        [
            new("a", "70000", "1", """{"league":3,"display_name":"<b>Ann</b>"}"""), new("player", "no number", "2", "{}"), new("c", "-5", "3", "no JSON"),
        ]));
        Assert.That(players, Has.Count.EqualTo(30));
        Assert.That((players[0].DisplayName, players.Single(static player => player.IsPlayer).Score, players[^1].DisplayName), Is.EqualTo(("<b>Ann</b>", 0, "")));
        // The saved list itself is cut and sorted, not just the rows on display, so the two
        // neighbours don't return when the popup opens again.
        Assert.That(Neighbours, Is.EqualTo(best));
    }

    [Test]
    public void ATravellerStillFindsTheTable()
    {
        Begin();
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("West", TimeSpan.FromHours(-11), "", "");
        var records = Cup.GetLeaderboardRecords();
        // Lets the request finish before its result is read.
        Run.Step(3);
        // The one record is the player's. Neighbours are kept in the saved data and aren't among
        // the records.
        Assert.That(records.Result?.Records, Has.Length.EqualTo(1));
    }

    [Test]
    public void AClockTurnedBackWhileThePlayerLooksLeavesTheTableOpen()
    {
        Begin();
        // Only the date changes here. There is no restart, so the cup is already running when the
        // clock jumps back three weeks.
        Player.SetDate(Clock.UtcNow.AddDays(-21));
        Run.Step(3);
        Assert.That((Cup.IsRunning, Cup.GetLeaderboardRecords().Result?.Records.Length), Is.EqualTo((true, 1)));
    }

    private void Begin()
    {
        TrialCup.Open();
        Cup.Init();
        Run.Step(3);
    }

    private void Score(int cups)
    {
        TrialCup.Score(cups);
        Run.Step(3);
    }

    /// <summary>
    /// Changes the time while the game stays open, unlike Restart. The steps give the running cup
    /// the chance to notice that a season has ended.
    /// </summary>
    private void MoveTo(DateTime moment)
    {
        Clock.SetUtcNow(moment);
        Run.Step(30, 0.1);
    }
}
