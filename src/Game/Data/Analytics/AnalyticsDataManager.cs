using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class AnalyticsData
{
    [ProtoMember(1)] public bool IsTriggersForceUnlocked;
    [ProtoMember(6)] public int EnergySpentContext;
}

/// <summary>What the reports about this player are built from.</summary>
public sealed class AnalyticsDataManager : SingletonCloudSavableDataManager<AnalyticsDataManager, AnalyticsData>
{
    /// <summary>A tester has opened all features.</summary>
    public static bool IsTriggersForceUnlocked => Instance.Data.IsTriggersForceUnlocked;

    /// <summary>Once for each time that a board's energy goes down, by however much.</summary>
    public static void TrackSpentEnergy()
    {
        Instance.Data.EnergySpentContext++;
        Instance.Save();
    }

    /// <summary>How often energy was spent since this was last asked.</summary>
    public static int GetSpentEnergyContext()
    {
        var count = Instance.Data.EnergySpentContext;
        if (count == 0)
            return 0;
        Instance.Data.EnergySpentContext = 0;
        Instance.Save();
        return count;
    }

    public static void UnlockAllTriggers()
    {
        FeaturesUnlockDataManager.UnlockAllTriggers();
        Instance.Data.IsTriggersForceUnlocked = true;
        Instance.Save();
    }
}
