using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>The course of the event that has a board of its own.</summary>
public static class AdditionalGridEventDataManager
{
    public static event Action? EventBecameAvailable;
    public static event Action<int>? NewLevelAchieved;
    public static event Action<bool>? EventFinished;
    public static event Action<TimeSpan>? TimerTicked { add => Timer.Tick += value; remove => Timer.Tick -= value; }

    /// <summary>Empty while there is no such event.</summary>
    public static string EventId { get; private set; } = "";
    public static bool IsEventRunning => EventId.Length > 0;
    public static AdditionalGridEventContent? CurrentContent { get; private set; }
    public static TimeSpan TimeLeft => Timer.TimeLeft;
    /// <summary>Whether offers come on its board too.</summary>
    public static bool IsDynamicOffersEnabled { get; set; }
    /// <summary>What the shop sells on the event's board: its energy, and the chains with which the sale fills up.</summary>
    public static SpecialTokensCategoryConfig? EnergyShopConfig { get; set; }
    public static TokenType[]? ShopEdgeCaseTokens { get; set; }
    /// <summary>The offer ids of its special offers. Set before it begins.</summary>
    public static string[]? SpecialOfferProductsIds { get; set; }

    private static Timer Timer => field ??= new();

    public static bool IsCurrent(string eventId) => IsEventRunning && EventId == eventId;

    public static void Begin(string eventId, AdditionalGridEventContent? content = null, TimeSpan duration = default)
    {
        (EventId, CurrentContent) = (eventId, content);
        SpecialOffersManager.InitAdditionalGridEventOffers();
        Timer.Break();
        Timer.StartTimer(duration);
        EventBecameAvailable.Raise();
    }

    public static void ReachLevel(int level) => NewLevelAchieved.Raise(level);

    public static void Finish(bool isCompleted)
    {
        Timer.Break();
        EventFinished.Raise(isCompleted);
        EventId = "";
    }
}
