namespace Lumora.Events;

/// <summary>The course of the basketball event.</summary>
public static class SpawnThrowEventManager
{
    public static event Action? EventStarted, StartPopupShown, EventFinished;

    public static void Begin(string eventId)
    {
        (SpawnThrowEventDataManager.EventId, SpawnThrowEventDataManager.IsStartPopupShown) = (eventId, false);
        EventStarted.Raise();
    }

    public static void OnStartPopupShown()
    {
        SpawnThrowEventDataManager.IsStartPopupShown = true;
        StartPopupShown.Raise();
    }

    public static void Finish() => EventFinished.Raise();
}
