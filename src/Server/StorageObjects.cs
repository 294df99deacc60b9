using System.Security.Claims;
using System.Text.Json;

namespace Lumora.Server;

/// <summary>Stores each player's JSON objects, by collection and key.</summary>
internal sealed class StorageObjects(Database database, Newcomers newcomers, Door door)
{
    /// <param name="Save">Says whose game the objects are, which must all lie in one collection then.</param>
    public sealed record Batch(Item?[] Objects, Saves.Write? Save = null);
    public sealed record Whole(List<Item> Objects, Saves.Name Save);
    /// <summary>An object with its permissions. The only permission there is, 1, is for the owner alone.</summary>
    public sealed record Item(string Collection, string Key, string Value, int PermissionRead = 1, int PermissionWrite = 1);

    private const int LongestName = 128, LongestValue = 1 << 20, MostObjects = 2000, MostCharacters = 32 << 20;

    // One query, so that everything is from the same moment. It has a row even where nothing is stored.
    private const string ReadAll = """
        SELECT saves.id, saves.version, objects.key, objects.value FROM (SELECT 1)
        LEFT JOIN saves ON saves.player = $1 AND saves.collection = $2
        LEFT JOIN objects ON objects.player = $1 AND objects.collection = $2
        """;
    private const string ReadOne = ReadAll + " AND objects.key = $3";

    private readonly Saves _saves = new(database);

    /// <summary>Returns one object or, without a key, the whole collection as it is at one moment.</summary>
    public IResult Read(HttpContext context, ClaimsPrincipal caller, string collection, string? key)
    {
        var player = Accounts.PlayerOf(caller);
        if (!door.TryHold(context, StoredBy(player).Characters))
            return Results.Text("Too much at a time. Read the answers, or try again later.", statusCode: StatusCodes.Status503ServiceUnavailable);

        var rows = database.Read(key is null ? ReadAll : ReadOne, row => (
            Save: row.IsDBNull(0) ? Saves.None : new(row.GetString(0), row.GetString(1)),
            Item: row.IsDBNull(2) ? null : new Item(collection, row.GetString(2), row.GetString(3))), player, collection, key ?? "");
        var (save, items) = (rows[0].Save, rows.Select(static row => row.Item).OfType<Item>());
        if (key is null)
            return Results.Ok(new Whole([.. items], save));
        // Games that ask for single records cannot tell whether they understand all of a newer game's.
        return save.Version == "" ? Results.Ok(new Batch([.. items])) : Results.Conflict();
    }

    /// <summary>Stores all objects of the request, or none.</summary>
    public async Task<IResult> Write(HttpContext context, ClaimsPrincipal caller, Batch batch)
    {
        if (batch.Objects.Length > MostObjects || !batch.Objects.All(IsSound))
            return Results.BadRequest();
        string[] collections = [.. batch.Objects.Select(static item => item!.Collection).Distinct()];
        if (batch.Save is { } save && (collections.Length != 1 || !Saves.IsSound(save)))
            return Results.BadRequest();

        var player = Accounts.PlayerOf(caller);
        var isItsGame = true;
        var isStored = await database.Together(context, () =>
        {
            var before = StoredBy(player);
            isItsGame = collections.All(collection => _saves.Take(player, collection, batch.Save));
            if (!isItsGame)
                return false;
            foreach (var item in batch.Objects)
                database.Change("INSERT INTO objects VALUES ($1, $2, $3, $4) ON CONFLICT DO UPDATE SET value = excluded.value", player, item!.Collection, item.Key, item.Value);
            var after = StoredBy(player);
            return after is { Objects: <= MostObjects, Characters: <= MostCharacters } && newcomers.Store(player, before.Characters, after.Characters);
        });
        return !isItsGame ? Results.Conflict() : isStored ? Results.NoContent() : Results.StatusCode(StatusCodes.Status413PayloadTooLarge);
    }

    private (long Objects, long Characters) StoredBy(string player) =>
        database.Read("SELECT objects, characters FROM stored WHERE player = $1", static row => (row.GetInt64(0), row.GetInt64(1)), player).SingleOrDefault();

    private static bool IsSound(Item? item) =>
        item is { Collection.Length: > 0 and <= LongestName, Key.Length: > 0 and <= LongestName, Value.Length: <= LongestValue, PermissionRead: 1, PermissionWrite: 1 }
        && IsJsonObject(item.Value);

    private static bool IsJsonObject(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            return json.RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
