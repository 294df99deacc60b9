namespace Lumora.Playthrough;

/// <summary>How one event is played: how it begins, and how far its runs have come. Each class below this one is found by itself.</summary>
public abstract class EventPlay
{
    public static IReadOnlyList<EventPlay> All { get; } = OneOfEach.Below<EventPlay>();

    /// <summary>The event's last run, or all runs whose results wait. Empty before the first one.</summary>
    public abstract IEnumerable<EventRun> Runs { get; }

    /// <summary>Starts the event for the tour, as if the player had already been greeted.</summary>
    public abstract Task Begin();

    /// <summary>Whether the player has been told how a run ended. An open popup counts, because the next run may begin, with a new record, as it
    /// closes.</summary>
    protected static bool IsTold<T>(bool isNoted, bool isOver = true) where T : View => isNoted || (isOver && SensiblePlayer.Facing is T);
}
