using System.Globalization;
using System.Security.Claims;
using System.Text.Json;

namespace Lumora.Server;

/// <summary>The leaderboards of "leaderboards.json" and the players' scores in them. It believes every score that it is sent.</summary>
internal sealed class Leaderboards(Database database, TimeProvider time)
{
    public sealed record Gain(int Score);
    /// <param name="Metadata">A JSON text.</param>
    public sealed record Record(string OwnerId, string Score, string Rank, string Metadata);

    private const int MostRecords = 200;

    // Who came to a score first stands above those who came later. The window is as long at the table's ends as in its middle.
    // Only the index is counted through, and names are looked up for the window alone.
    private const string AroundPlayer = """
        WITH me AS (SELECT score, reached_at FROM records WHERE leaderboard = $1 AND player = $2),
        above AS (
            SELECT (SELECT COUNT(*) FROM records WHERE leaderboard = $1 AND score > (SELECT score FROM me))
                + (SELECT COUNT(*) FROM records WHERE leaderboard = $1 AND score = (SELECT score FROM me) AND (reached_at, player) < (SELECT reached_at, $2 FROM me)) AS players),
        start AS MATERIALIZED (SELECT MAX(0, MIN(players - $3 / 2, (SELECT COUNT(*) FROM records WHERE leaderboard = $1) - $3)) AS skipped FROM above),
        shown AS (
            SELECT player, score, reached_at FROM records WHERE leaderboard = $1
            ORDER BY score DESC, reached_at, player LIMIT $3 OFFSET (SELECT skipped FROM start))
        SELECT player, score, skipped + ROW_NUMBER() OVER (ORDER BY score DESC, reached_at, player) AS place, display_name
        FROM shown JOIN start JOIN players ON id = player ORDER BY place
        """;

    private readonly JsonElement[] _settings = JsonSerializer.Deserialize<JsonElement[]>(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "leaderboards.json")), new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip })!;

    public IResult List() => Results.Ok(new { Leaderboards = _settings });

    /// <summary>Best first. A caller without a score gets the top of the table.</summary>
    public IResult Around(ClaimsPrincipal caller, string id, int limit)
    {
        if (!Exists(id))
            return Results.NotFound();
        if (limit is < 1 or > MostRecords)
            return Results.BadRequest();
        var records = database.Read(AroundPlayer,
            static row => new Record(row.GetString(0), Text(row.GetInt64(1)), Text(row.GetInt64(2)), JsonSerializer.Serialize(new { display_name = row.GetString(3) })),
            id, Accounts.PlayerOf(caller), limit);
        return Results.Ok(new { Records = records });
    }

    /// <summary>A gain of 0 enters the player.</summary>
    public IResult Add(ClaimsPrincipal caller, string id, Gain gain)
    {
        if (!Exists(id))
            return Results.NotFound();
        if (gain.Score < 0)
            return Results.BadRequest();
        database.Change("INSERT INTO records VALUES ($1, $2, $3, $4) ON CONFLICT DO UPDATE SET score = MIN(score + $3, $5), reached_at = $4 WHERE $3 > 0",
            id, Accounts.PlayerOf(caller), gain.Score, time.GetUtcNow().UtcTicks, int.MaxValue);
        return Results.NoContent();
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    private bool Exists(string id) => Array.Exists(_settings, board => board.GetProperty("id").ValueEquals(id));
}
