namespace Lumora.Data;

public enum ViewType { Page = 0, Popup = 1, MessageBox = 2, ObjectTemplate = 3 }

public enum ViewLoadType { BuiltIn = 0, Remote = 1 }

/// <summary>Which views are downloaded, from where and when, by their class names.</summary>
public sealed class AddressableViewsTriggersConfig : JsonSingletonConfigAsset<AddressableViewsTriggersConfig>
{
    [Stored] private SerializedDictionary<string, AddressableViewData> _triggersData = [];

    public static SerializedDictionary<string, AddressableViewData> TriggersData => Instance._triggersData;

    public static AddressableViewData? GetViewTriggerData(string? viewTypeName) =>
        viewTypeName is not null && TriggersData.TryGetValue(viewTypeName, out var view) ? view : null;

    public sealed class AddressableViewData
    {
        public ViewType ViewType;
        public ViewLoadType LoadType;
        /// <summary>Fetched while the player waits, not in the background.</summary>
        public bool Required;
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        /// <summary>When the download begins.</summary>
        public List<BaseTriggerData> TriggersData = [];
        public string AssetAddress = "";
    }
}
