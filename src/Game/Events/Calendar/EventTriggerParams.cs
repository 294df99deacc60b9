namespace Lumora.Events;

/// <summary>What an event knows about its first run, which begins when its feature opens.</summary>
public sealed class EventTriggerParams
{
    public DateTime SavedStartTime, SavedEndTime;
    /// <summary>The time of day at which a first run begins.</summary>
    public TimeSpan EventStartTime;
    public TimeSpan Duration;
    /// <summary>Whether the event has never run.</summary>
    public bool IsSavedTimeEmpty;
}
