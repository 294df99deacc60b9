using Lumora.Data;
using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class BegunRunsData
{
    /// <summary>Newest last.</summary>
    [ProtoMember(1)] public List<BegunRun> Runs = [];
}

[ProtoContract]
public sealed class BegunRun
{
    [ProtoMember(1)] public string EventId = "";
    [ProtoMember(2)] public DateTime Start;
    /// <summary>Missing in older saves, which kept the calendar's runs alone.</summary>
    [ProtoMember(3)] public DateTime End;
    /// <summary>Her first one, which began because the feature had opened.</summary>
    [ProtoMember(4)] public bool IsFirst;

    public EventWindow Window => new(EventId, Start, End, ByCalendar: !IsFirst);
}

/// <summary>
/// Which runs of the events, and which seasons of the club, she has begun. Their own records know the last one alone: who sets the clock forth
/// and back again would begin the others anew, and be paid for them twice.
/// </summary>
public sealed class BegunRunsDataManager : SingletonCloudSavableDataManager<BegunRunsDataManager, BegunRunsData>
{
    /// <summary>More than a year of all events.</summary>
    private const int MostRuns = 200;

    private static List<BegunRun> Runs => Instance.Data.Runs;

    /// <summary>She has had that event at some time, whatever its own record says.</summary>
    public static bool Knows(string eventId) => Runs.Exists(begun => begun.EventId == eventId);

    /// <summary>
    /// That run, if it has begun before, or the event's first one while its days last. None when it may begin: also when the calendar has moved
    /// the run under way.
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

    /// <summary>She has had nothing of it: it may begin once more.</summary>
    public static void Remove(EventWindow run)
    {
        if (Runs.RemoveAll(begun => begun.Window.IsSameRunAs(run)) > 0)
            Instance.Save();
    }
}
