using System.Net;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Lumora.Server;

/// <summary>
/// An account costs nothing, so those that one address makes in a day share what they may store. Each brings its own room for a
/// usual save, for good; what one stores beyond that is taken from the others' rest.
/// </summary>
internal sealed class Newcomers(Database database, ServerOptions options)
{
    /// <summary>In characters.</summary>
    private const long RoomOfOne = 400_000;

    /// <summary>Known players' saves have it to themselves.</summary>
    private const long KeptFree = 500_000_000;

    private readonly long _most = options.NewMegabytesPerAddress * 1_000_000L;
    // Nothing on the disk tells where a player lives.
    private readonly Dictionary<IPAddress, string> _crowds = [];
    private readonly HashSet<string> _warnings = [];
    private DateTime _day;

    /// <summary>Inside the transaction that makes the account. False when there is no room for it.</summary>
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

    /// <summary>Inside the transaction that changes what the player stores, in characters.</summary>
    public bool Store(string player, long before, long after) => Take(player, Math.Max(after, RoomOfOne) - Math.Max(before, RoomOfOne));

    private bool Take(string player, long characters)
    {
        if (characters == 0)
            return true;
        database.Change("UPDATE crowds SET characters = characters + $2 WHERE id = (SELECT crowd FROM newcomers WHERE player = $1)", player, characters);
        return characters < 0
            || database.Read("SELECT 1 FROM newcomers JOIN crowds ON id = crowd WHERE player = $1 AND characters > $2", static _ => true, player, _most) is [];
    }

    // Once a day, for the server's owner.
    private bool Refuse(HttpContext caller, string reason)
    {
        if (_warnings.Add(reason))
            caller.RequestServices.GetRequiredService<ILogger<Newcomers>>().LogWarning("{Reason}", reason);
        return false;
    }
}
