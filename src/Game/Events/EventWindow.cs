namespace Lumora.Events;

/// <summary>One run of an event, by the player's clock.</summary>
/// <param name="ByCalendar">Or else it began because its feature had opened.</param>
public readonly record struct EventWindow(string EventId, DateTime Start, DateTime End, bool ByCalendar)
{
    /// <summary>Between the two ends of the earth, where the same day begins first and last.</summary>
    private static readonly TimeSpan LongestFlight = TimeSpan.FromHours(26);

    public bool Holds(DateTime moment) => Start <= moment && moment < End;

    /// <summary>Also after a flight: the calendar's days then begin at another moment.</summary>
    public bool IsSameRunAs(EventWindow other) =>
        EventId == other.EventId && (ByCalendar && other.ByCalendar ? (Start - other.Start).Duration() <= LongestFlight : Start == other.Start);
}
