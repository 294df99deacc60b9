using System.Net;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Lumora.Server;

/// <summary>
/// Limits what new players may store. An account costs nothing, so those that one address creates in a day share their room. Each of them has room
/// for a usual save, for good; what it stores beyond that is taken from what the others have left.
/// </summary>
internal sealed class Newcomers(Database database, ServerOptions options)
{
    /// <summary>The number of characters that each new player may always store, enough for a usual save.</summary>
    private const long RoomOfOne = 400_000;

    /// <summary>How many bytes on the disk new players must leave free, for the saves of known ones.</summary>
    private const long KeptFree = 500_000_000;

    private readonly long _most = options.NewMegabytesPerAddress * 1_000_000L;
    // Kept in memory only, so that nothing on the disk tells where a player lives.
    private readonly Dictionary<IPAddress, string> _crowds = [];
    private readonly HashSet<string> _warnings = [];
    private DateTime _day;

    /// <summary>Counts a new account, inside the transaction that creates it. Returns false when there is no room for it.</summary>
    public bool Add(HttpContext caller, string player)
    {
        if (options.Time.GetUtcNow().Date is var today && today != _day)
        {
            _day = today;
            _crowds.Clear();
            _warnings.Clear();
        }
        if (options.FreeDisk(options.Data) < KeptFree)
            return Refuse(caller, "The disk is nearly full, so nobody new may join.");

        var home = Shares.HomeOf(caller.Connection.RemoteIpAddress);
        if (!_crowds.TryGetValue(home, out var crowd))
            _crowds.Add(home, crowd = Guid.NewGuid().ToString());
        database.Change("INSERT INTO crowds VALUES ($1, 0) ON CONFLICT DO NOTHING", crowd);
        database.Change("INSERT INTO newcomers VALUES ($1, $2)", player, crowd);
        return Take(player, RoomOfOne) || Refuse(caller, "The new players of one address have used up their room for today (--new-megabytes-per-address).");
    }

    /// <summary>Counts what a player stores, in characters, inside the transaction that changes it. Returns false if it is too much.</summary>
    public bool Store(string player, long before, long after) => Take(player, Math.Max(after, RoomOfOne) - Math.Max(before, RoomOfOne));

    private bool Take(string player, long characters)
    {
        if (characters == 0)
            return true;
        database.Change("UPDATE crowds SET characters = characters + $2 WHERE id = (SELECT crowd FROM newcomers WHERE player = $1)", player, characters);
        return characters < 0
            || database.Read("SELECT 1 FROM newcomers JOIN crowds ON id = crowd WHERE player = $1 AND characters > $2", static _ => true, player, _most) is [];
    }

    // Logs each reason once a day, for the server's owner.
    private bool Refuse(HttpContext caller, string reason)
    {
        if (_warnings.Add(reason))
            caller.RequestServices.GetRequiredService<ILogger<Newcomers>>().LogWarning("{Reason}", reason);
        return false;
    }
}
