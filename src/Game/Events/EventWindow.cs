using Lumora.Data;

namespace Lumora.Events;

/// <summary>One run of an event, by the player's clock.</summary>
/// <param name="ByCalendar">Or else it began because its feature had opened.</param>
public readonly record struct EventWindow(string EventId, DateTime Start, DateTime End, bool ByCalendar)
{
    public bool Holds(DateTime moment) => Start <= moment && moment < End;

    /// <summary>Also when its start lies before her once more, because she has flown west.</summary>
    public bool HoldsOrIsNear(DateTime moment) => Start - moment <= SavedMoments.LongestFlight && moment < End;

    /// <summary>Also after a flight: the calendar's days then begin at another moment.</summary>
    public bool IsSameRunAs(EventWindow other) =>
        EventId == other.EventId && (ByCalendar && other.ByCalendar ? (Start - other.Start).Duration() <= SavedMoments.LongestFlight : Start == other.Start);
}
