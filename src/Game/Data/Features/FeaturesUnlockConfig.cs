namespace Lumora.Data;

/// <summary>Says under which conditions each feature opens. A feature without an entry is never available.</summary>
public sealed class FeaturesUnlockConfig : JsonSingletonConfigAsset<FeaturesUnlockConfig>
{
    [Stored] private SerializedDictionary<string, FeatureUnlockData> _triggersData = [];

    public static SerializedDictionary<string, FeatureUnlockData> TriggersData => Instance._triggersData;

    /// <summary>The conditions of one feature. If they include a later session or remote content, they are checked again at the next start, and all
    /// of them must still be true then.</summary>
    public sealed class FeatureUnlockData
    {
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        /// <summary>The views that must be downloaded first, by their class names as in <see cref="AddressableViewsTriggersConfig"/>.</summary>
        public List<string> RequiredContent = [];
        public List<BaseTriggerData> TriggerDatas = [];
    }
}
