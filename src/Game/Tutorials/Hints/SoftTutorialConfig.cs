using Lumora.Data;

namespace Lumora.Tutorials;

/// <summary>How long a player does nothing before she is shown a hint.</summary>
public sealed class SoftTutorialConfig : JsonSingletonConfigAsset<SoftTutorialConfig>
{
    /// <summary>Applies once the feature is open.</summary>
    public sealed class DelayData
    {
        public string FeatureUnlockName = "";
        /// <summary>Seconds.</summary>
        public float Delay;
    }

    private const float ShortestDelay = 0.5f;

    /// <summary>For views without a list of their own.</summary>
    [Stored] private List<DelayData> _defaultDelay = [];
    /// <summary>By the class names of the soft tutorials.</summary>
    [Stored] private SerializedDictionary<string, List<DelayData>> _delays = [];

    /// <summary>The last entry that applies decides.</summary>
    public static float GetDelay(BaseSoftTutorial softTutorial)
    {
        var delays = Instance._delays.TryGetValue(softTutorial.GetType().Name, out var own) && own.Count > 0 ? own : Instance._defaultDelay;
        return delays.FindLast(static delay => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(delay.FeatureUnlockName))?.Delay ?? ShortestDelay;
    }
}
