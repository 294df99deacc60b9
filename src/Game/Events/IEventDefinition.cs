namespace Lumora.Events;

/// <summary>What the settings of every dated event say about its time.</summary>
public interface IEventDefinition : IReadFromFile
{
    /// <summary>The event's id in the calendar, in the saved record and in the settings of its pictures.</summary>
    string EventId { get; }
    /// <summary>The time of day at which the event's runs start.</summary>
    TimeSpan StartTime { get; }
    /// <summary>The length of the event's first run. That of later runs follows from the calendar.</summary>
    TimeSpan Duration { get; }

    void IReadFromFile.OnAfterDeserialize() => _ = (StartTime, Duration);
}
