using Lumora.Data;

namespace Lumora.Tutorials;

/// <summary>How long the player does nothing before a hint is shown.</summary>
public sealed class SoftTutorialConfig : JsonSingletonConfigAsset<SoftTutorialConfig>
{
    /// <summary>A delay before the hints of a view, which applies once a feature of the game is open.</summary>
    public sealed class DelayData
    {
        public string FeatureUnlockName = "";
        /// <summary>The delay, in seconds.</summary>
        public float Delay;
    }

    private const float ShortestDelay = 0.5f;

    /// <summary>The delays of views that have no list of their own.</summary>
    [Stored] private List<DelayData> _defaultDelay = [];
    /// <summary>The delays of each view, by the class name of its hints.</summary>
    [Stored] private SerializedDictionary<string, List<DelayData>> _delays = [];

    /// <summary>The delay for a view's hints, in seconds. The last entry whose feature is open decides.</summary>
    public static float GetDelay(BaseSoftTutorial softTutorial)
    {
        var delays = Instance._delays.TryGetValue(softTutorial.GetType().Name, out var own) && own.Count > 0 ? own : Instance._defaultDelay;
        return delays.FindLast(static delay => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(delay.FeatureUnlockName))?.Delay ?? ShortestDelay;
    }
}
