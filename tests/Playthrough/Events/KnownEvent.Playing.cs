namespace Lumora.Playthrough;

// What takes a player. Tests that only read saves do without.
public abstract partial class KnownEvent
{
    /// <summary>The last run, or all whose results wait. None before the first.</summary>
    public abstract IEnumerable<EventRun> Runs { get; }

    /// <summary>For the tour: it runs, and she has been greeted.</summary>
    public abstract Task Begin();
    /// <summary>Her way to where it pays, if that is not the main board.</summary>
    public virtual Task? GoWhereItPays(SensiblePlayer she, View view) => null;

    /// <summary>The next run may begin, with a new record, in the moment in which she leaves the popup.</summary>
    protected static bool IsTold<T>(bool isNoted, bool isOver = true) where T : View => isNoted || (isOver && SensiblePlayer.Facing is T);
}
