using System.Globalization;
using System.Security.Claims;
using System.Text.Json;
using Cronos;
using Lumora.Events;

namespace Lumora.Server;

/// <summary>
/// The leaderboards of "leaderboards.json". Each is played in seasons and leagues, and a league has as many divisions as it needs. Every score that a
/// game sends is believed.
/// </summary>
internal sealed class Leaderboards(Database database, Mails mails, ServerOptions options)
{
    /// <param name="Write">
    /// The caller's own name for this gain. Older games send none. A second gain of the same name is the first one, sent again because its answer was
    /// lost, and counts once.
    /// </param>
    public sealed record Gain(int Score, string? Write = null);
    /// <param name="Metadata">The league, the display name and the end of the season, as a JSON text.</param>
    public sealed record Record(string OwnerId, string Score, string Rank, string Metadata);

    private sealed record League(int Places, int Promoted, int Relegated);
    private sealed record Board(string Id, DateTime Start, string Schedule, League[] Leagues)
    {
        public int Lowest => Leagues.Length - 1;

        /// <summary>Returns the league that a division counts for. If the settings have lost its league since, that is the lowest one.</summary>
        public int LeagueOf(Division division) => Math.Min(division.League, Lowest);
    }
    /// <param name="Season">The ticks of the season's end.</param>
    private sealed record Division(long Season, int League, long Number);
    private sealed record Player(string Id, string Name, long Score);

    internal const int LargestDivision = 30;
    private const int MostRecords = 200, LongestName = 64;

    private readonly JsonElement[] _settings = JsonSerializer.Deserialize<JsonElement[]>(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "leaderboards.json")), new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip })!;

    private Board[] Boards => field ??= [.. _settings.Select(Read)];
    private DateTime Now => options.Time.GetUtcNow().UtcDateTime;

    public IResult List() => Results.Ok(new { Leaderboards = _settings });

    /// <summary>Returns the records around the caller in their division, the best first. There are none before they enter the season.</summary>
    public async Task<IResult> Around(HttpContext context, ClaimsPrincipal caller, string id, int limit)
    {
        if (Find(id) is not { } board)
            return Results.NotFound();
        if (limit is < 1 or > MostRecords)
            return Results.BadRequest();
        var (player, end) = (Accounts.PlayerOf(caller), SeasonOf(board).End);
        await Settle(context, board, player, end.Ticks);
        if (FindDivision(board, player, end.Ticks) is not { } division)
            return Results.Ok(new { Records = Array.Empty<Record>() });

        var players = GetPlayers(board, division);
        // There are as many records at the ends of the table as in its middle.
        var from = Math.Clamp(players.FindIndex(other => other.Id == player) - limit / 2, 0, Math.Max(0, players.Count - limit));
        return Results.Ok(new
        {
            Records = players.Skip(from).Take(limit).Select((other, i) => new Record(
                other.Id, Text(other.Score), Text(from + i + 1), JsonSerializer.Serialize(new { league = board.LeagueOf(division), display_name = other.Name, season_end = end }))),
        });
    }

    /// <summary>
    /// Adds a gain to the caller's score. A gain of 0 only enters them in the season. A gain that is sent again under the same name counts once, and
    /// when its score differs from the one that was counted, the answer is a conflict.
    /// </summary>
    public async Task<IResult> Add(HttpContext context, ClaimsPrincipal caller, string id, Gain gain)
    {
        if (Find(id) is not { } board)
            return Results.NotFound();
        if (gain.Score < 0 || gain.Write is { Length: 0 or > LongestName })
            return Results.BadRequest();
        // The season is read once, because the next one may begin meanwhile.
        var (player, season) = (Accounts.PlayerOf(caller), SeasonOf(board).End.Ticks);
        await Settle(context, board, player, season);
        var counted = gain.Score;
        await database.Together(context, () =>
        {
            if (gain.Write is { } write)
            {
                if (database.Read("SELECT score FROM league_writes WHERE leaderboard = $1 AND player = $2 AND id = $3",
                    static row => row.GetInt32(0), board.Id, player, write) is [var known])
                {
                    counted = known;
                    return false;
                }
                database.Change("INSERT INTO league_writes VALUES ($1, $2, $3, $4, $5)", board.Id, player, write, season, gain.Score);
            }
            if (FindDivision(board, player, season) is null)
                Enter(board, player, season);
            database.Change("UPDATE league_records SET score = MIN(score + $4, $5), reached_at = $6 WHERE leaderboard = $1 AND player = $2 AND season = $3 AND $4 > 0",
                board.Id, player, season, gain.Score, int.MaxValue, Now.Ticks);
            return true;
        });
        return counted == gain.Score ? Results.NoContent() : Results.Conflict();
    }

    /// <summary>Sends the caller the results of all seasons that are over.</summary>
    public async Task Settle(HttpContext context, ClaimsPrincipal caller)
    {
        foreach (var board in Boards)
            await Settle(context, board, Accounts.PlayerOf(caller), SeasonOf(board).End.Ticks);
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    private static Board Read(JsonElement board) => new(
        board.GetProperty("id").GetString()!,
        board.GetProperty("start_time").GetDateTime(),
        board.GetProperty("reset").GetProperty("Schedule").GetString()!,
        [.. board.GetProperty("settings").EnumerateArray().Select(static league => new League(
            league.GetProperty("Divisions").GetProperty("PlayersNumber").GetInt32(), league.GetProperty("PromoteNumber").GetInt32(), league.GetProperty("RelegateNumber").GetInt32()))]);

    private Board? Find(string id) => Array.Find(Boards, board => board.Id == id);

    private (DateTime Start, DateTime End) SeasonOf(Board board) => CupRules.GetSeason(board.Start, board.Schedule, Now,
        static (from, schedule) => CronExpression.Parse(schedule).GetNextOccurrence(from) ?? throw new InvalidDataException($"{schedule}: This never comes"));

    private Division? FindDivision(Board board, string player, long season) => database.Read(
        "SELECT season, league, division FROM league_records WHERE leaderboard = $1 AND player = $2 AND season = $3", ReadDivision, board.Id, player, season).FirstOrDefault();

    private static Division ReadDivision(Microsoft.Data.Sqlite.SqliteDataReader row) => new(row.GetInt64(0), row.GetInt32(1), row.GetInt64(2));

    /// <summary>
    /// Puts the player into the newest division of their league that has room, or else into a new one. The league follows from their last season
    /// before this one. A later season, entered before the schedule changed, says nothing about it yet.
    /// </summary>
    private void Enter(Board board, string player, long season)
    {
        var league = database.Read("SELECT next_league FROM league_records WHERE leaderboard = $1 AND player = $2 AND season < $3 AND next_league IS NOT NULL ORDER BY season DESC LIMIT 1",
            row => Math.Min(row.GetInt32(0), board.Lowest), board.Id, player, season).Append(board.Lowest).First();
        var (newest, players) = database.Read(
            "SELECT division, COUNT(*) FROM league_records WHERE leaderboard = $1 AND season = $2 AND league = $3 GROUP BY division ORDER BY division DESC LIMIT 1",
            static row => (row.GetInt64(0), row.GetInt32(1)), board.Id, season, league).FirstOrDefault();
        database.Change("INSERT INTO league_records VALUES ($1, $2, $3, $4, $5, 0, $6, NULL)",
            board.Id, player, season, league, players < board.Leagues[league].Places ? newest : newest + 1, Now.Ticks);
    }

    /// <summary>Sends the player the results of their seasons before the given one. There is usually one at most: that of their last visit.</summary>
    private async Task Settle(HttpContext context, Board board, string player, long season)
    {
        while (FindOpen() is { } open)
        {
            await database.Together(context, () =>
            {
                // Another request of this player may have been here first.
                if (FindOpen() is not { } division)
                    return false;
                var (place, number) = (GetPlayers(board, division).FindIndex(other => other.Id == player) + 1, board.LeagueOf(division));
                var league = board.Leagues[number];
                database.Change("UPDATE league_records SET next_league = $4 WHERE leaderboard = $1 AND player = $2 AND season = $3", board.Id, player, division.Season,
                    CupRules.Move(number, board.Lowest, place, league.Places, league.Promoted, league.Relegated));
                mails.Send(player, CupRules.ResultMailCode, "The season is over", "", JsonSerializer.Serialize(new { Place = place }));
                return true;
            });
            // Gains of the season that has just ended may still be sent again, so their names are kept.
            await ForgetWrites(context, board, player, open.Season);
        }

        Division? FindOpen() => database.Read(
            "SELECT season, league, division FROM league_records WHERE leaderboard = $1 AND player = $2 AND season < $3 AND next_league IS NULL",
            ReadDivision, board.Id, player, season).FirstOrDefault();
    }

    /// <summary>
    /// Deletes the names by which repeated gains are recognised, for the seasons before the given one. It takes a portion at a time, because there
    /// may be millions, and others write in between.
    /// </summary>
    private async Task ForgetWrites(HttpContext context, Board board, string player, long season)
    {
        const int Portion = 1000;
        var from = "";
        while (FindEnd() is { } to)
        {
            await database.Together(context, () => database.Change(
                "DELETE FROM league_writes WHERE leaderboard = $1 AND player = $2 AND id > $3 AND id <= $4 AND season < $5", board.Id, player, from, to, season) > 0);
            from = to;
        }

        string? FindEnd() => database.Read(
            "SELECT MAX(id) FROM (SELECT id FROM league_writes WHERE leaderboard = $1 AND player = $2 AND id > $3 ORDER BY id LIMIT $4)",
            static row => row.IsDBNull(0) ? null : row.GetString(0), board.Id, player, from, Portion)[0];
    }

    /// <summary>
    /// Returns a division's players and neighbours, the best first. Who came to a score first stands above those who came later, and players stand
    /// above neighbours.
    /// </summary>
    private List<Player> GetPlayers(Board board, Division division)
    {
        var players = database.Read(
            "SELECT player, display_name, score FROM league_records JOIN players ON id = player WHERE leaderboard = $1 AND season = $2 AND league = $3 AND division = $4 ORDER BY score DESC, reached_at, player",
            static row => new Player(row.GetString(0), row.GetString(1), row.GetInt64(2)), board.Id, division.Season, division.League, division.Number);
        var (start, end) = SeasonOf(board);
        var passed = division.Season < end.Ticks ? 1 : Math.Clamp((Now - start) / (end - start), 0, 1);
        var neighbours = Math.Min(options.Neighbours, board.Leagues[board.LeagueOf(division)].Places - players.Count);
        for (var number = 0; number < neighbours; number++)
        {
            var (id, name, score) = Neighbours.Get(number, division.Season, division.Number * board.Leagues.Length + division.League, passed);
            players.Add(new(id, name, score));
        }
        return [.. players.OrderByDescending(static player => player.Score)];
    }
}
