/*
 * Keeps the state of the flower event in static properties, which Begin resets and the other
 * methods only move towards finished.
 */
namespace Lumora.Events;

/// <summary>The course of the flower event. Nothing in the game begins one yet.</summary>
public static class CurrencyFarmingEventDataManager
{
    public static event Action? EventFinished, CheckPointCompleted;

    public static bool IsStartScreenSeen { get; private set; }
    public static bool IsEventFinished { get; private set; }
    public static EventContent? CurrentContent { get; private set; }

    public static void Begin(EventContent content) => (CurrentContent, IsStartScreenSeen, IsEventFinished) = (content, true, false);

    public static void CompleteCheckPoint(bool isLast)
    {
        // Set before the event is raised, so handlers already see the new value. A false isLast
        // leaves an earlier true as it is.
        IsEventFinished |= isLast;
        CheckPointCompleted.Raise();
    }

    public static void Finish()
    {
        IsEventFinished = true;
        EventFinished.Raise();
    }
}
