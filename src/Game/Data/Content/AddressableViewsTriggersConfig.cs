namespace Lumora.Data;

public enum ViewType { Page = 0, Popup = 1, MessageBox = 2, ObjectTemplate = 3 }

public enum ViewLoadType { BuiltIn = 0, Remote = 1 }

/// <summary>Says which views are downloaded, from where and when. The keys are their class names.</summary>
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
        /// <summary>Whether the view is downloaded while the player waits. Otherwise it is queued for the background.</summary>
        public bool Required;
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        /// <summary>The conditions under which the download of the view begins.</summary>
        public List<BaseTriggerData> TriggersData = [];
        public string AssetAddress = "";
    }
}
