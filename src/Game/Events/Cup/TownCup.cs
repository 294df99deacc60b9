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

    private static string IdOf(DateTime seasonEnd) => $"town-{seasonEnd:yyyyMMddHHmm}";

    /// <summary>The end of the present one, or of a later one that has begun already.</summary>
    private static DateTime BeginSeason()
    {
        var (start, end) = ChampionsCupEventManager.CalculateSeasonDates(StartTime, Schedule);
        var begun = Record.SeasonEnd > end ? Record.SeasonEnd - (end - start) : start;
        var isBelieved = SavedMoments.IsRunAhead("Town cup", LocalTime.FromUtc(begun));
        if (end == Record.SeasonEnd)
            return end;
        if (end < Record.SeasonEnd)
            return GoBack(begun, end, isBelieved);
        // While she played on a server, others took her neighbours' place. The season that she had left for it has no result.
        if (Record.HasEntered && !ChampionsCupEventDataManager.IsElsewhere(Instance.UserId) && Record.SettledEnds.Add(Record.SeasonEnd))
            Settle();
        (Record.SeasonEnd, Record.HasEntered, Record.Score) = (end, false, 0);
        TownCupDataManager.Instance.Save();
        return end;
    }

    /// <summary>The clock has been set back, or was ahead when the season of her score began.</summary>
    /// <param name="begun">The start of that one.</param>
    /// <param name="end">Of the present one.</param>
    private static DateTime GoBack(DateTime begun, DateTime end, bool isBelieved)
    {
        // While it is believed, what she has scored there keeps it: the present date may be the wrong one.
        var mayReturn = Record.Score == 0 || (!isBelieved && begun - Clock.UtcNow > SavedMoments.LongestFlight);
        if (mayReturn && Record.Results.Find(result => result.Id == IdOf(end)) is { Season: { } season } early)
        {
            DataFolder.WriteTogether();
            Record.Results.Remove(early);
            Record.SettledEnds.Remove(end);
            (Record.SeasonEnd, Record.HasEntered, Record.Score, Record.League) = (end, true, Record.Score + early.Score, early.League);
            TownCupDataManager.Instance.Save();
            ChampionsCupEventDataManager.ReturnTo(season);
            return end;
        }
        // The next season has begun early: it waits there until that comes.
        if (begun <= end)
            return end;
        if (isBelieved)
            return Record.SeasonEnd;
        // One that has paid already does not do so again: what she scores counts for the next.
        Record.SeasonEnd = Record.SettledEnds.Contains(end) ? end + (Record.SeasonEnd - begun) : end;
        TownCupDataManager.Instance.Save();
        return end;
    }

    /// <summary>Her place is that of the table's last moment.</summary>
    private static void Settle()
    {
        var season = ChampionsCupEventDataManager.GetCopy();
        var neighbours = ChampionsCupEventDataManager.LeaderboardBotsData;
        var lastUpdate = DateTimeConverter.ToDateTime(ChampionsCupEventDataManager.LastLeaderboardBotsUpdateTime);
        var gain = Math.Max(0, Record.Score - ChampionsCupEventDataManager.LastLeaderboardBotsUpdatePlayerScore);
        LeaderboardBots.Update(neighbours, BotsParamsConfigs, lastUpdate, Record.SeasonEnd, gain);

        var place = CupRules.GetPlace(Record.Score, neighbours.Select(static neighbour => neighbour.CurrentScore));
        Record.Results.Add(new() { Id = IdOf(Record.SeasonEnd), Place = place, Season = season, Score = Record.Score, League = Record.League });
        var league = GetLeagueData(Record.League);
        Record.League = (LeagueType)CupRules.Move((int)Record.League, (int)LeagueType.Bronze, place, league.TotalPlaces, league.PromotionPlaces, league.RelegationPlaces);
    }
}
