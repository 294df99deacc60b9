using Lumora.Data;
using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class BegunRunsData
{
    /// <summary>The runs in the order in which they began, the newest last.</summary>
    [ProtoMember(1)] public List<BegunRun> Runs = [];
}

[ProtoContract]
public sealed class BegunRun
{
    [ProtoMember(1)] public string EventId = "";
    [ProtoMember(2)] public DateTime Start;
    /// <summary>The end of the run. Missing in older saves, which kept only runs that the calendar had set.</summary>
    [ProtoMember(3)] public DateTime End;
    /// <summary>Whether this was the event's first run, which began because its feature had opened.</summary>
    [ProtoMember(4)] public bool IsFirst;

    public EventWindow Window => new(EventId, Start, End, ByCalendar: !IsFirst);
}

/// <summary>
/// The runs of events and the seasons of the Lantern Club that the player has begun. Each event's own record knows only its last run: without this
/// list, a player who sets the clock forward and back could begin earlier runs again and be paid twice.
/// </summary>
public sealed class BegunRunsDataManager : SingletonCloudSavableDataManager<BegunRunsDataManager, BegunRunsData>
{
    /// <summary>The number of runs that are kept, which covers more than a year of all events.</summary>
    private const int MostRuns = 200;

    private static List<BegunRun> Runs => Instance.Data.Runs;

    /// <summary>Whether the player has ever begun a run of that event, whatever its own record says.</summary>
    public static bool Knows(string eventId) => Runs.Exists(begun => begun.EventId == eventId);

    /// <summary>
    /// Finds the given run if it has begun before, or else the event's first run while that lasts. Null when the given run may begin,
    /// as after the calendar has moved a run that was under way.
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

    /// <summary>Removes a run that has paid nothing, so that it may begin again.</summary>
    public static void Remove(EventWindow run)
    {
        if (Runs.RemoveAll(begun => begun.Window.IsSameRunAs(run)) > 0)
            Instance.Save();
    }
}
