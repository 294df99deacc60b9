using Lumora.Data;
using ProtoBuf;
using Velmoran.Services;

namespace Lumora.Online;

[ProtoContract]
public sealed class AdData
{
    /// <summary>By local date.</summary>
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<DateTime, int> AdsStory = [];
    /// <summary>A local date.</summary>
    [ProtoMember(2)] public DateTime LastAdTime;
    [ProtoMember(3)] public int ShowedRewardsAmount;
    [ProtoMember(4)] public int ShowedIntersAmount;
}

/// <summary>How many ads the player has watched to the end, in all and on each of the last days.</summary>
public sealed class AdDataManager : SingletonCloudSavableDataManager<AdDataManager, AdData>
{
    private const int KeptDays = 30;

    /// <summary>After <see cref="AdDataUpdated"/>.</summary>
    public static event Action? RewardsDataUpdated, IntersDataUpdated;
    /// <summary>After an ad of either kind.</summary>
    public static event Action? AdDataUpdated;

    public static int RewardsAmount => Instance.Data.ShowedRewardsAmount;
    public static int IntersAmount => Instance.Data.ShowedIntersAmount;
    public static Dictionary<DateTime, int> AdsHistory => Instance.Data.AdsStory;

    public static void Init()
    {
        AdsManager.InterShowed += OnInterShowed;
        AdsManager.RewardShowed += OnRewardShowed;
    }

    private static void OnInterShowed(Interstitial.State state)
    {
        if (state != Interstitial.State.Complete)
            return;
        Instance.Data.ShowedIntersAmount++;
        CountDay();
        IntersDataUpdated.Raise();
    }

    private static void OnRewardShowed(RewardedVideo.State state)
    {
        if (state != RewardedVideo.State.Complete)
            return;
        Instance.Data.ShowedRewardsAmount++;
        CountDay();
        RewardsDataUpdated.Raise();
    }

    private static void CountDay()
    {
        var (days, today) = (AdsHistory, Clock.Now.Date);
        if (days.Count >= KeptDays)
            days.Remove(days.Keys.Min());
        days[today] = days.GetValueOrDefault(today) + 1;
        Instance.Data.LastAdTime = today;
        Instance.Save();
        AdDataUpdated.Raise();
    }
}
