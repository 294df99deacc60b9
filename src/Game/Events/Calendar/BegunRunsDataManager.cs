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
}

/// <summary>
/// Which of the calendar's runs she has begun. An event's own record knows the last one alone: who sets the clock forth and back again would
/// begin the others anew, and be paid for them twice.
/// </summary>
public sealed class BegunRunsDataManager : SingletonCloudSavableDataManager<BegunRunsDataManager, BegunRunsData>
{
    /// <summary>More than a year of all events.</summary>
    private const int MostRuns = 150;

    public static bool Holds(EventWindow run) => Instance.Data.Runs.Exists(begun => run.IsSameRunAs(new(begun.EventId, begun.Start, default, ByCalendar: true)));

    public static void Add(EventWindow run)
    {
        if (!run.ByCalendar || Holds(run))
            return;
        var runs = Instance.Data.Runs;
        runs.Add(new() { EventId = run.EventId, Start = run.Start });
        if (runs.Count > MostRuns)
            runs.RemoveAt(0);
        Instance.Save();
    }
}
