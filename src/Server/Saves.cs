namespace Lumora.Server;

/// <summary>
/// Whose game a collection holds. A save is always that of one game: each write names it anew, and only who knows its present
/// name may write. So a game that another computer has left behind is refused, and finds out.
/// </summary>
internal sealed class Saves(Database database)
{
    /// <param name="Id">The name that the write gives it; a new one each time.</param>
    /// <param name="Version">Of the game that has written it.</param>
    /// <param name="Known">The names that this game takes for its own. More than one, when an answer has not reached it.</param>
    /// <param name="IsWhole">Nothing of what was there before stays.</param>
    public sealed record Write(string Id, string Version, string[] Known, bool IsWhole);
    public sealed record Name(string Id, string Version);

    /// <summary>While no game has named it.</summary>
    public static readonly Name None = new("", "");

    private const int LongestName = 64, MostKnown = 200;

    public static bool IsSound(Write save) => save is { Id.Length: > 0 and <= LongestName, Version.Length: > 0 and <= LongestName, Known.Length: <= MostKnown };

    private Name Of(string player, string collection) => database.Read(
        "SELECT id, version FROM saves WHERE player = $1 AND collection = $2", static row => new Name(row.GetString(0), row.GetString(1)), player, collection) is [var name] ? name : None;

    /// <summary>Inside the write's transaction, before its objects are stored. False when the save is another game's.</summary>
    /// <param name="save">Missing from games that are older than the names. They write only where no other has.</param>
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
