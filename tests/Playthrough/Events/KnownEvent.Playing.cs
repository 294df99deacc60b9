namespace Lumora.Playthrough;

// The members that need a running player. Tests that only read saves do without them.
public abstract partial class KnownEvent
{
    /// <summary>The event's last run, or all runs whose results wait. Empty before the first one.</summary>
    public abstract IEnumerable<EventRun> Runs { get; }

    /// <summary>Starts the event for the tour, as if the player had already been greeted.</summary>
    public abstract Task Begin();
    /// <summary>The player's way to the place where the event pays, or null if that is the main board.</summary>
    public virtual Task? GoWhereItPays(SensiblePlayer she, View view) => null;

    /// <summary>Whether the player has been told how a run ended. An open popup counts, because the next run may begin, with a new record, as it
    /// closes.</summary>
    protected static bool IsTold<T>(bool isNoted, bool isOver = true) where T : View => isNoted || (isOver && SensiblePlayer.Facing is T);
}
