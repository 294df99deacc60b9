using Lumora.Data;
using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class BegunRunsData
{
    /// <summary>The runs of events that have begun, in the order in which they did.</summary>
    [ProtoMember(1)] public List<BegunRun> Runs = [];
}

[ProtoContract]
public sealed class BegunRun
{
    [ProtoMember(1)] public string EventId = "";
    [ProtoMember(2)] public DateTime Start;
    /// <summary>When the event's run ends. Missing in older saves, except for runs that the calendar had set.</summary>
    [ProtoMember(3)] public DateTime End;
    /// <summary>
    /// Whether this was the first run of its event, which began because the player had unlocked the event and not because of the calendar.
    /// </summary>
    [ProtoMember(4)] public bool IsFirst;

    public EventWindow Window => new(EventId, Start, End, ByCalendar: !IsFirst);
}

/// <summary>
/// The list of all runs of events, and of all seasons of the Lantern Club, that the player has begun. It prevents that a player who sets the clock
/// back plays the same run again and is paid twice. An event's own record cannot do this, because it knows only the last run.
/// </summary>
public sealed class BegunRunsDataManager : SingletonCloudSavableDataManager<BegunRunsDataManager, BegunRunsData>
{
    /// <summary>The number of runs that are kept, which covers more than a year of all events.</summary>
    private const int MostRuns = 200;

    private static List<BegunRun> Runs => Instance.Data.Runs;

    /// <summary>Whether the player has ever begun a run of the given event.</summary>
    public static bool Knows(string eventId) => Runs.Exists(begun => begun.EventId == eventId);

    /// <summary>
    /// Finds the entry of the given run if it has begun before. While the event's first run lasts, the result is that one. Null when the given run
    /// may begin.
    /// </summary>
    public static BegunRun? Find(EventWindow run) =>
        Runs.Find(begun => begun.EventId == run.EventId && (begun.Window.IsSameRunAs(run) || begun.IsFirst && begun.Window.Holds(Clock.Now)));

    public static void Add(EventWindow run)
    {
        if (Runs.Exists(begun => begun.Window.IsSameRunAs(run)))
            return;
        Runs.Add(new() { EventId = run.EventId, Start = run.Start, End = run.End, IsFirst = !run.ByCalendar });
        if (Runs.Count > MostRuns)
            Runs.RemoveAt(0);
        Instance.Save();
    }

    /// <summary>Removes a run from the list, so that it may begin again. Only for runs that have paid nothing.</summary>
    public static void Remove(EventWindow run)
    {
        if (Runs.RemoveAll(begun => begun.Window.IsSameRunAs(run)) > 0)
            Instance.Save();
    }
}
