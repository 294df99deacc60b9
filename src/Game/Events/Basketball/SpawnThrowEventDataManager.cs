namespace Lumora.Events;

/// <summary>Where the basketball event stands.</summary>
public static class SpawnThrowEventDataManager
{
    /// <summary>Empty before the first event.</summary>
    public static string EventId { get; internal set; } = "";
    public static bool IsStartPopupShown { get; internal set; }
}
