using System.Globalization;
using Lumora.Data;
using Lumora.Online;
using Newtonsoft.Json;
using static Lumora.Events.ChampionsCupEventConfig;
using static Lumora.Events.TownCupDataManager;
using static Lumora.Online.LeaderboardsService;

namespace Lumora.Events;

/// <summary>Stores the cup's scores in the game itself, where the player competes with the neighbours only.</summary>
internal sealed class TownCup : ICupKeeper
{
    public static TownCup Instance { get; } = new();

    public string UserId => "player";

    /// <summary>The results of past seasons that the player has not claimed yet, in the form of mails like those of a server.</summary>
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

    /// <summary>
    /// Cancels won cups that were sent but not confirmed. They can only have been sent to a server, so there is nothing to do here.
    /// </summary>
    public Task<bool> Withdraw(string id, string write) => Task.FromResult(true);

    public void FetchResults() { }

    /// <summary>Removes the result of a past season that the player has claimed. False when it is not a result of this score keeper.</summary>
    public static bool Claim(string id)
    {
        var isKnown = Record.Results.RemoveAll(result => result.Id == id) > 0;
        if (isKnown)
            TownCupDataManager.Instance.Save();
        return isKnown;
    }

    private static string IdOf(DateTime seasonEnd) => $"town-{seasonEnd:yyyyMMddHHmm}";

    /// <summary>
    /// Begins the present season of the cup if that has not happened yet. Returns its end, or that of a later season if one was begun while the
    /// device's clock was ahead.
    /// </summary>
    private static DateTime BeginSeason()
    {
        var (start, end) = ChampionsCupEventManager.CalculateSeasonDates(StartTime, Schedule);
        var begun = Record.SeasonEnd > end ? Record.SeasonEnd - (end - start) : start;
        var isBelieved = SavedMoments.IsRunAhead("Town cup", LocalTime.FromUtc(begun));
        if (end == Record.SeasonEnd)
            return end;
        if (end < Record.SeasonEnd)
            return GoBack(begun, end, isBelieved);
        // The season that a player has left to play on a server has no result here, because its neighbours are gone.
        if (Record.HasEntered && !ChampionsCupEventDataManager.IsElsewhere(Instance.UserId) && Record.SettledEnds.Add(Record.SeasonEnd))
            Settle();
        (Record.SeasonEnd, Record.HasEntered, Record.Score) = (end, false, 0);
        TownCupDataManager.Instance.Save();
        return end;
    }

    /// <summary>
    /// Handles the case that the saved season lies after the present one, because the device's clock has been set back or was ahead before. Returns
    /// the end of the season that counts now.
    /// </summary>
    /// <param name="begun">The start of the saved season.</param>
    /// <param name="end">The end of the present season.</param>
    private static DateTime GoBack(DateTime begun, DateTime end, bool isBelieved)
    {
        // A later season with a score in it is kept for as long as its date may be the right one, and the present date wrong.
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
        // The saved season is the next one and has begun early. Its score is kept until that season comes.
        if (begun <= end)
            return end;
        if (isBelieved)
            return Record.SeasonEnd;
        // A season that already has a result does not get another one. What the player earns in it counts for the next season.
        Record.SeasonEnd = Record.SettledEnds.Contains(end) ? end + (Record.SeasonEnd - begun) : end;
        TownCupDataManager.Instance.Save();
        return end;
    }

    /// <summary>Ends the saved season: stores the player's place at its last moment as the result, and moves the player to the next league.</summary>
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
