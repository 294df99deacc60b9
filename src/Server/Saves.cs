namespace Lumora.Server;

/// <summary>
/// Makes sure that a player's save is written by one copy of the game only. Each write gives the save a new name, and only a game that knows its
/// present name may write. When the player has gone on playing on another computer, the game left behind is refused and finds out.
/// </summary>
internal sealed class Saves(Database database)
{
    /// <param name="Id">The name that the write gives to the save. It is a new one each time.</param>
    /// <param name="Version">The version of the game that has written the save.</param>
    /// <param name="Known">The names that this game takes for its own. There are several when an answer has not reached it.</param>
    /// <param name="IsWhole">Whether nothing of what was there before stays.</param>
    public sealed record Write(string Id, string Version, string[] Known, bool IsWhole);
    public sealed record Name(string Id, string Version);

    /// <summary>Stands for the name of a save that no game has named yet.</summary>
    public static readonly Name None = new("", "");

    private const int LongestName = 64, MostKnown = 200;

    public static bool IsSound(Write save) => save is { Id.Length: > 0 and <= LongestName, Version.Length: > 0 and <= LongestName, Known.Length: <= MostKnown };

    private Name Of(string player, string collection) => database.Read(
        "SELECT id, version FROM saves WHERE player = $1 AND collection = $2", static row => new Name(row.GetString(0), row.GetString(1)), player, collection) is [var name] ? name : None;

    /// <summary>
    /// Gives the save a new name, in the write's transaction and before its objects. Returns false if another copy of the game has written the save
    /// last.
    /// </summary>
    /// <param name="save">Null for games that are older than these names. They may write only where no newer one has.</param>
    public bool Take(string player, string collection, Write? save)
    {
        var present = Of(player, collection);
        if (save is null ? present.Version != "" : !save.Known.Contains(present.Id))
            return false;
        if (save is { IsWhole: true })
            database.Change("DELETE FROM objects WHERE player = $1 AND collection = $2", player, collection);
        database.Change("INSERT OR REPLACE INTO saves VALUES ($1, $2, $3, $4)", player, collection, save?.Id ?? Guid.NewGuid().ToString("N"), save?.Version ?? "");
        return true;
    }
}
