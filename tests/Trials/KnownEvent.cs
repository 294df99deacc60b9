namespace Lumora.Trials;

/// <summary>How far the player is in one event, and what it has paid. Each class below this one is found by itself. The playthrough aims kills into
/// the second in which an event begins, pays or ends.</summary>
public abstract class KnownEvent
{
    public const string AnyPayment = "payment of the *", BeingOn = " being on";
    /// <summary>A number above all points and prizes that a player can reach in one run of an event.</summary>
    private const long Most = 1_000_000;

    private static long _known;
    private static double _lastNews = double.NegativeInfinity, _lastAsked;

    public static IReadOnlyList<KnownEvent> All { get; } = OneOfEach.Below<KnownEvent>();

    public static long AllPrizes => All.Sum(static known => known.InAllRuns(known.Prizes()));

    /// <summary>Whether an event has begun, paid or ended in the last second. Asked in each frame.</summary>
    public static bool HasJustTurned
    {
        get
        {
            var now = AllPrizes * All.Count + All.Count(static known => known.IsOn());
            if (now != _known)
                // The first look in a launch tells no news.
                _lastNews = _known == 0 || Clock.RealTime < _lastAsked ? double.NegativeInfinity : Clock.RealTime;
            (_known, _lastAsked) = (now, Clock.RealTime);
            return Clock.RealTime - _lastNews is >= 0 and < 1;
        }
    }

    public abstract string Name { get; }
    /// <summary>The kind of the saves from just before the event has paid.</summary>
    public string Payment => $"payment of the {Name}";

    public abstract bool IsOn();
    /// <summary>The time until the event ends, or until it begins. Null when nothing is in sight.</summary>
    public abstract TimeSpan? Left();
    /// <summary>The end of the event's last run on record.</summary>
    public abstract DateTime End();
    /// <summary>The points that the player has reached in the event's last run on record.</summary>
    public abstract long Points();
    /// <summary>How often the event has paid in its last run on record.</summary>
    public abstract long Prizes();
    /// <summary>The file in which the event's record is saved.</summary>
    public abstract string File();

    /// <summary>The event's lines among the <see cref="Belongings"/>. The amounts only grow: a later run counts for more than all of an earlier
    /// one.</summary>
    public IEnumerable<Belongings.Item> Read() =>
    [
        new($"score of the {Name}", InAllRuns(Points()), [File()]),
        new($"prizes of the {Name}", InAllRuns(Prizes()), [File()]),
        new(Name + BeingOn, IsOn() ? 1 : 0, [], IsMark: true),
    ];

    /// <summary>Whether the change comes from the event's own start or end, and not from anything that the player has reached.</summary>
    /// <param name="item">The item's name in <see cref="Read"/>, or that of all prizes together.</param>
    public static bool IsTurn(string item, long change) =>
        item.EndsWith(BeingOn) || (Math.Abs(change) > Most / 2 && (item == Belongings.Prizes || All.Any(known => known.Owns(item))));

    /// <summary>Whether the next run has begun in the whole deal and not yet here, with nothing of the last one lost.</summary>
    public bool HasYetToBegin(Dictionary<string, long> change, Dictionary<string, long> whole) =>
        whole.Any(line => Owns(line.Key) && line.Value > Most / 2) && !change.Any(line => Owns(line.Key) && line.Key != Name + BeingOn);

    /// <summary>The lines that belong to none of the events.</summary>
    public static Dictionary<string, long> Without(List<KnownEvent> events, Dictionary<string, long> lines) =>
        lines.Where(line => line.Key != Belongings.Prizes && !events.Exists(known => known.Owns(line.Key))).ToDictionary();

    private bool Owns(string item) => item == Name + BeingOn || item.EndsWith($" of the {Name}");

    private long InAllRuns(long amount) => (End() - DateTime.UnixEpoch).Days is > 0 and var day ? day * Most + amount : amount;
}
