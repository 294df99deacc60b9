using Lumora.Data;

namespace Lumora.Events;

/// <summary>The course of the butterfly count. Nothing in the game begins one yet.</summary>
public static class MergeCatchEventManager
{
    public static event Action? EventStarted, EventCompleted;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeCatchEvent);
    public static bool IsRunning => CurrentContent != null;
    public static EventContent? CurrentContent { get; private set; }
    public static MergeCatchEventConfig.MergeCatchConfig? CurrentConfig => MergeCatchEventConfig.Configs.GetValueOrDefault(MergeCatchEventDataManager.EventId);

    public static void Begin(EventContent content)
    {
        CurrentContent = content;
        EventStarted.Raise();
    }

    public static void Finish()
    {
        CurrentContent = null;
        EventCompleted.Raise();
    }
}
