namespace Lumora.Events;

/// <summary>What the settings of every event with dates contain about its time.</summary>
public interface IEventDefinition : IReadFromFile
{
    /// <summary>The event's id, which is the same in the calendar, in the save and in the settings of its pictures.</summary>
    string EventId { get; }
    /// <summary>The time of day at which the event's runs start.</summary>
    TimeSpan StartTime { get; }
    /// <summary>The length of the event's first run. The length of later runs is set by the calendar.</summary>
    TimeSpan Duration { get; }

    void IReadFromFile.OnAfterDeserialize() => _ = (StartTime, Duration);
}
