using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class AnalyticsData
{
    [ProtoMember(1)] public bool IsTriggersForceUnlocked;
}

/// <summary>What the reports about this player are built from.</summary>
public sealed class AnalyticsDataManager : SingletonCloudSavableDataManager<AnalyticsDataManager, AnalyticsData>
{
    /// <summary>A tester has opened all features.</summary>
    public static bool IsTriggersForceUnlocked => Instance.Data.IsTriggersForceUnlocked;

    public static void UnlockAllTriggers()
    {
        FeaturesUnlockDataManager.UnlockAllTriggers();
        Instance.Data.IsTriggersForceUnlocked = true;
        Instance.Save();
    }
}
