namespace Lumora.Events;

/// <summary>The data from which the calendar calculates an event's first run, which begins when the player unlocks the event.</summary>
public sealed class EventTriggerParams
{
    public DateTime SavedStartTime, SavedEndTime;
    /// <summary>The time of day at which the event's first run begins.</summary>
    public TimeSpan EventStartTime;
    public TimeSpan Duration;
    /// <summary>Whether the event has never run.</summary>
    public bool IsSavedTimeEmpty;
}
