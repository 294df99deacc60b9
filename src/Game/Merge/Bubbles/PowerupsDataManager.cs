using Lumora.Data;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>Lets the daily power-up box appear once a calendar day.</summary>
public sealed class PowerupsDataManager : SingletonBaseDataManager<PowerupsDataManager, PowerupData>
{
    public static bool CanSpawn() =>
        SavedMoments.Believed("Power-up box", Instance.Data.LastAppearTime, Clock.Now) < Clock.Now.Date
        && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DailyPowerUpBox);

    public static void OnBubbleSpawned()
    {
        Instance.Data.LastAppearTime = Clock.Now;
        Instance.Save();
    }
}

[ProtoContract]
public sealed class PowerupData
{
    /// <summary>When the last power-up box appeared, in local time.</summary>
    [ProtoMember(1)] public DateTime LastAppearTime;
}
