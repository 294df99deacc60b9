using Lumora.Data;

namespace Lumora.Events;

/// <summary>Start and end of one run of an event, by the player's clock.</summary>
/// <param name="ByCalendar">Whether the calendar set the run's dates. Otherwise the run began because its feature had opened.</param>
public readonly record struct EventWindow(string EventId, DateTime Start, DateTime End, bool ByCalendar)
{
    public bool Holds(DateTime moment) => Start <= moment && moment < End;

    /// <summary>Whether the moment lies in the run, or so shortly before its start that a flight to the west can explain it.</summary>
    public bool HoldsOrIsNear(DateTime moment) => Start - moment <= SavedMoments.LongestFlight && moment < End;

    /// <summary>
    /// Whether both are the same run. After a flight the calendar's days begin at another moment, so their
    /// starts may differ by up to the longest flight.
    /// </summary>
    public bool IsSameRunAs(EventWindow other) =>
        EventId == other.EventId && (ByCalendar && other.ByCalendar ? (Start - other.Start).Duration() <= SavedMoments.LongestFlight : Start == other.Start);
}
