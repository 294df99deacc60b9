using Lumora.Data;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>Counts the fireworks of the day. The count chooses the row of <see cref="FireworkDropChanceConfig"/> for the next one.</summary>
public sealed class FireworksDataManager : SingletonBaseDataManager<FireworksDataManager, FireworkData>
{
    private static FireworkData Record => Instance.Data;

    public static bool CanSpawn() => GetAppearChance() > 0 && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeFirework);

    /// <summary>Returns the chance of the day's next firework, from 0 to 1. The first call of a day begins the count anew.</summary>
    public static float GetAppearChance()
    {
        if (Record.SpawnedCount != 0 && SavedMoments.Believed("Firework", Record.LastSpawnDate, Clock.Now) < Clock.Now.Date)
        {
            Record.SpawnedCount = 0;
            Instance.Save();
        }
        return FireworkDropChanceConfig.GetDropChance(Record.SpawnedCount + 1) / 100;
    }

    /// <summary>
    /// Returns the weights by which the kind of the day's next firework is drawn: one that lowers a wanted level, or one that ticks a wanted token
    /// off.
    /// </summary>
    public static (int levelDown, int checkmark) GetWeights() => FireworkDropChanceConfig.GetWeights(Record.SpawnedCount + 1);

    public static void OnFireworkSpawned()
    {
        Record.SpawnedCount++;
        Record.LastSpawnDate = Clock.Now;
        Instance.Save();
    }
}

[ProtoContract]
public sealed class FireworkData
{
    /// <summary>How many fireworks appeared on the day of the last one.</summary>
    [ProtoMember(1)] public int SpawnedCount;
    /// <summary>When the last firework appeared, in local time.</summary>
    [ProtoMember(2)] public DateTime LastSpawnDate;
}
