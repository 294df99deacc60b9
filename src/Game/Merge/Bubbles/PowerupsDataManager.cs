using Lumora.Data;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>Lets the daily power-up box appear once a calendar day.</summary>
public sealed class PowerupsDataManager : SingletonBaseDataManager<PowerupsDataManager, PowerupData>
{
    public static bool CanSpawn()
    {
        // After the clock was set back, the next box comes at the next midnight.
        if (Instance.Data.LastAppearTime > Clock.Now)
            OnBubbleSpawned();
        return Instance.Data.LastAppearTime < Clock.Now.Date && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DailyPowerUpBox);
    }

    public static void OnBubbleSpawned()
    {
        Instance.Data.LastAppearTime = Clock.Now;
        Instance.Save();
    }
}

[ProtoContract]
public sealed class PowerupData
{
    /// <summary>Local time.</summary>
    [ProtoMember(1)] public DateTime LastAppearTime;
}
