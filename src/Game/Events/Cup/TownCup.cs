using System.Globalization;
using Lumora.Data;
using Lumora.Online;
using Newtonsoft.Json;
using static Lumora.Events.ChampionsCupEventConfig;
using static Lumora.Events.TownCupDataManager;
using static Lumora.Online.LeaderboardsService;

namespace Lumora.Events;

/// <summary>The cup at home: she competes with her neighbours alone, and the game itself answers what a server would.</summary>
internal sealed class TownCup : ICupKeeper
{
    public static TownCup Instance { get; } = new();

    public string UserId => "player";

    /// <summary>What still waits, in the form of a server's mail.</summary>
    public static IEnumerable<MailService.MailDto> Results => Record.Results.Select(static result => new MailService.MailDto
    {
        id = result.Id,
        code = CupRules.ResultMailCode,
        attachment = JsonConvert.SerializeObject(new { result.Place }),
    });

    private static TownCupData Record => TownCupDataManager.Instance.Data;

    public Task<LeaderboardDto?> GetLeaderboard(string id) =>
        Task.FromResult<LeaderboardDto?>(new() { id = id, name = id, start_time = StartTime, reset = new() { Schedule = Schedule, ResetScore = true, Promotions = true } });

    public Task<LeaderboardRecordList> GetRecords(string id, int limit)
    {
        var end = BeginSeason();
        if (!Record.HasEntered)
            return Task.FromResult(new LeaderboardRecordList([]));
        var metadata = JsonConvert.SerializeObject(new { league = (int)Record.League, display_name = PlayerDataManager.Name, season_end = end });
        return Task.FromResult(new LeaderboardRecordList([new(UserId, Record.Score.ToString(CultureInfo.InvariantCulture), "1", metadata)]));
    }

    public Task Add(string id, int score, string? write)
    {
        BeginSeason();
        Record.HasEntered = true;
        Record.Score += score;
        TownCupDataManager.Instance.Save();
        return Task.CompletedTask;
    }

    /// <summary>No answer is ever lost here: it is from the time of a server.</summary>
    public Task<bool> Withdraw(string id, string write) => Task.FromResult(true);

    public void FetchResults() { }

    /// <summary>Whether there was such a result.</summary>
    public static bool Claim(string id)
    {
        var isKnown = Record.Results.RemoveAll(result => result.Id == id) > 0;
        if (isKnown)
            TownCupDataManager.Instance.Save();
        return isKnown;
    }

    /// <summary>The end of the present one.</summary>
    private static DateTime BeginSeason()
    {
        var (start, end) = ChampionsCupEventManager.CalculateSeasonDates(StartTime, Schedule);
        // A clock that went ahead has begun the next season early: it waits there until that comes.
        if (end == Record.SeasonEnd || (end < Record.SeasonEnd && Record.SeasonEnd <= end + (end - start)))
            return end;
        // While she played on a server, others took her neighbours' place. The season that she had left for it has no result.
        if (Record.HasEntered && end > Record.SeasonEnd && !ChampionsCupEventDataManager.IsElsewhere(Instance.UserId) && Record.SettledEnds.Add(Record.SeasonEnd))
            Settle();
        (Record.SeasonEnd, Record.HasEntered, Record.Score) = (end, false, 0);
        TownCupDataManager.Instance.Save();
        return end;
    }

    /// <summary>Her place is that of the table's last moment.</summary>
    private static void Settle()
    {
        var neighbours = ChampionsCupEventDataManager.LeaderboardBotsData;
        var lastUpdate = DateTimeConverter.ToDateTime(ChampionsCupEventDataManager.LastLeaderboardBotsUpdateTime);
        var gain = Math.Max(0, Record.Score - ChampionsCupEventDataManager.LastLeaderboardBotsUpdatePlayerScore);
        LeaderboardBots.Update(neighbours, BotsParamsConfigs, lastUpdate, Record.SeasonEnd, gain);

        var place = CupRules.GetPlace(Record.Score, neighbours.Select(static neighbour => neighbour.CurrentScore));
        Record.Results.Add(new() { Id = $"town-{Record.SeasonEnd:yyyyMMddHHmm}", Place = place });
        var league = GetLeagueData(Record.League);
        Record.League = (LeagueType)CupRules.Move((int)Record.League, (int)LeagueType.Bronze, place, league.TotalPlaces, league.PromotionPlaces, league.RelegationPlaces);
    }
}
