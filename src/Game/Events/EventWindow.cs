using Lumora.Data;

namespace Lumora.Events;

/// <summary>Start and end of one run of an event, by the player's clock.</summary>
/// <param name="ByCalendar">Whether the calendar set the run's dates. Otherwise the run began because its feature had opened.</param>
public readonly record struct EventWindow(string EventId, DateTime Start, DateTime End, bool ByCalendar)
{
    public bool Holds(DateTime moment) => Start <= moment && moment < End;

    /// <summary>
    /// Whether the moment lies within the event's run, or only so shortly before it that a flight to an earlier time zone can explain it.
    /// </summary>
    public bool HoldsOrIsNear(DateTime moment) => Start - moment <= SavedMoments.LongestFlight && moment < End;

    /// <summary>
    /// Whether both are the same run of an event. Their starts may differ by some hours, because days begin at another moment after a flight to
    /// another time zone.
    /// </summary>
    public bool IsSameRunAs(EventWindow other) =>
        EventId == other.EventId && (ByCalendar && other.ByCalendar ? (Start - other.Start).Duration() <= SavedMoments.LongestFlight : Start == other.Start);
}
