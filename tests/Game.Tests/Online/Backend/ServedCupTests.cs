using Lumora.Data;
using Lumora.Events;
using Lumora.Online;
using Lumora.Scenes;
using static Lumora.Events.ChampionsCupEventConfig;
using Cup = Lumora.Events.ChampionsCupEventManager;

namespace Lumora.Tests;

/// <summary>The cup of a game that has a server.</summary>
public class ServedCupTests : ServedGameTest
{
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
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Cups, ChampionsCupEventDataManager.BoughtCupLots), Is.EqualTo((9500, 30, 1)));

        ExpectedErrors.Add("[ChampionsCupEvent] Error fetching leaderboard records!");
        ExpectedErrors.Add("[Backend] ");
        Server.Stop();
        Run.Play(Cup.FetchEventData);
        Assert.That((Cup.IsRunning, Cup.IsLoading), Is.EqualTo((false, false)));
        Server.Start();
        Pass(125);
        Assert.That((Cup.IsRunning, PlayerDataManager.Cups), Is.EqualTo((true, 30)), "it tries again by itself");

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
        Server.MoveClock(Cup.EndTimeUtc.AddMinutes(-5) - Clock.UtcNow);
        Player.SetDate(Cup.EndTimeUtc.AddSeconds(-1));
        Pass(5);
        Assert.That((Cup.IsRunning, Cup.IsLoading), Is.EqualTo((false, true)));

        Server.MoveClock(TimeSpan.FromMinutes(10));
        Pass(40);
        Assert.That((Cup.IsRunning, Cup.LeagueType, ChampionsCupEventDataManager.PreviousLeagueType), Is.EqualTo((true, LeagueType.Silver, LeagueType.Bronze)));
        Run.Play(static async () => Assert.That((await BackendManager.GetLeaderboardRecords(LeaderboardId, 30)).Records, Has.Length.EqualTo(1)));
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
            // The first one only chooses the machine.
            for (var tap = 0; tap < 5; tap++)
            {
                await Player.TapCell(0, 0);
                await Wait.Seconds(0.5, Game.Running);
            }
        });
        Assert.That(PlayerDataManager.Cups, Is.EqualTo(40));
        Server.Trouble = null;
        Pass(20);
        Assert.That(Sent.Count() - before, Is.InRange(2, 4));
        Run.Play(static async () => Assert.That((await BackendManager.GetLeaderboardRecords(LeaderboardId, 30)).Records.Single().Score, Is.EqualTo("40")));
    }

    private IEnumerable<string> Sent => Server.Requests.Select(static request => request.Line).Where(static line => line.StartsWith("POST leaderboards"));

    private void Open()
    {
        // In its midst, so that she is not too late, and on both clocks the same.
        var now = DateTime.UtcNow;
        var wednesday = now.Date.AddDays((DayOfWeek.Wednesday - now.DayOfWeek + 7) % 7 + 7).AddHours(12);
        Server.MoveClock(wednesday - now);
        Player.SetDate(wednesday);
        TrialCup.Open();
        Run.Play(static () => Wait.Until(static () => Cup.IsRunning, Game.Running));
    }
}
