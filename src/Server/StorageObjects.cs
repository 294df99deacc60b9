using System.Security.Claims;
using System.Text.Json;

namespace Lumora.Server;

/// <summary>Each player's JSON objects, by collection and key.</summary>
internal sealed class StorageObjects(Database database)
{
    /// <param name="Save">Says whose game the objects are, which then lie in one collection.</param>
    public sealed record Batch(Item?[] Objects, Saves.Write? Save = null);
    public sealed record Whole(List<Item> Objects, Saves.Name Save);
    /// <summary>The only permission there is, 1, lets the owner and nobody else.</summary>
    public sealed record Item(string Collection, string Key, string Value, int PermissionRead = 1, int PermissionWrite = 1);

    private const int LongestName = 128, LongestValue = 1 << 20, MostObjects = 2000, MostCharacters = 32 << 20;

    private readonly Saves _saves = new(database);

    /// <summary>Without a key: all of the collection, as it is at one moment.</summary>
    public IResult Read(ClaimsPrincipal caller, string collection, string? key)
    {
        var (player, answer) = (Accounts.PlayerOf(caller), Results.Conflict());
        database.Together(() =>
        {
            var save = _saves.Of(player, collection);
            if (key is null)
                answer = Results.Ok(new Whole(database.Read("SELECT key, value FROM objects WHERE player = $1 AND collection = $2",
                    row => new Item(collection, row.GetString(0), row.GetString(1)), player, collection), save));
            // Games that ask for single records cannot tell whether they understand all of a newer game's.
            else if (save.Version == "")
                answer = Results.Ok(new Batch([.. database.Read("SELECT value FROM objects WHERE player = $1 AND collection = $2 AND key = $3",
                    row => new Item(collection, key, row.GetString(0)), player, collection, key)]));
            return false;
        });
        return answer;
    }

    /// <summary>Whole or not at all.</summary>
    public IResult Write(ClaimsPrincipal caller, Batch batch)
    {
        if (batch.Objects.Length > MostObjects || !batch.Objects.All(IsSound))
            return Results.BadRequest();
        string[] collections = [.. batch.Objects.Select(static item => item!.Collection).Distinct()];
        if (batch.Save is { } save && (collections.Length != 1 || !Saves.IsSound(save)))
            return Results.BadRequest();

        var player = Accounts.PlayerOf(caller);
        var isItsGame = true;
        var isStored = database.Together(() =>
        {
            isItsGame = collections.All(collection => _saves.Take(player, collection, batch.Save));
            if (!isItsGame)
                return false;
            foreach (var item in batch.Objects)
                database.Change("INSERT OR REPLACE INTO objects VALUES ($1, $2, $3, $4)", player, item!.Collection, item.Key, item.Value);
            return database.Read("SELECT COUNT(*) <= $2 AND TOTAL(LENGTH(value)) <= $3 FROM objects WHERE player = $1",
                static row => row.GetBoolean(0), player, MostObjects, MostCharacters)[0];
        });
        return !isItsGame ? Results.Conflict() : isStored ? Results.NoContent() : Results.StatusCode(StatusCodes.Status413PayloadTooLarge);
    }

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
