namespace Lumora.Data;

/// <summary>What opens when. A feature without an entry is never available.</summary>
public sealed class FeaturesUnlockConfig : JsonSingletonConfigAsset<FeaturesUnlockConfig>
{
    [Stored] private SerializedDictionary<string, FeatureUnlockData> _triggersData = [];

    public static SerializedDictionary<string, FeatureUnlockData> TriggersData => Instance._triggersData;

    /// <summary>
    /// A feature that waits for a later session or needs remote content is judged anew at a start: its conditions must
    /// be of those that can be checked then, and stay true.
    /// </summary>
    public sealed class FeatureUnlockData
    {
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        /// <summary>Class names of views, as in <see cref="AddressableViewsTriggersConfig"/>.</summary>
        public List<string> RequiredContent = [];
        public List<BaseTriggerData> TriggerDatas = [];
    }
}
