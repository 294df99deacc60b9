namespace Lumora.Events;

/// <summary>The course of the event that has a board of its own.</summary>
public static class AdditionalGridEventDataManager
{
    public static event Action? EventBecameAvailable;
    public static event Action<int>? NewLevelAchieved;
    public static event Action<bool>? EventFinished;

    /// <summary>Empty while there is no such event.</summary>
    public static string EventId { get; private set; } = "";

    public static bool IsCurrent(string eventId) => EventId.Length > 0 && EventId == eventId;

    public static void Begin(string eventId)
    {
        EventId = eventId;
        EventBecameAvailable.Raise();
    }

    public static void ReachLevel(int level) => NewLevelAchieved.Raise(level);

    public static void Finish(bool isCompleted)
    {
        EventFinished.Raise(isCompleted);
        EventId = "";
    }
}
