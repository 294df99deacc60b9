namespace Lumora.Events;

/// <summary>What the settings of every dated event say about its time.</summary>
public interface IEventDefinition : IReadFromFile
{
    /// <summary>In the calendar, in the saved record and in the table of its pictures alike.</summary>
    string EventId { get; }
    /// <summary>The time of day.</summary>
    TimeSpan StartTime { get; }
    /// <summary>Of its first run. The calendar gives the length of the others.</summary>
    TimeSpan Duration { get; }

    void IReadFromFile.OnAfterDeserialize() => _ = (StartTime, Duration);
}
