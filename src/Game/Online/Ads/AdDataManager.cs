using Lumora.Data;
using ProtoBuf;
using Velmoran.Services;

namespace Lumora.Online;

[ProtoContract]
public sealed class AdData
{
    /// <summary>The number of ads watched on each day, by local date.</summary>
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<DateTime, int> AdsStory = [];
    /// <summary>The local date on which the last ad was watched.</summary>
    [ProtoMember(2)] public DateTime LastAdTime;
    [ProtoMember(3)] public int ShowedRewardsAmount;
    [ProtoMember(4)] public int ShowedIntersAmount;
}

/// <summary>Counts the ads that the player has watched to the end, in total and on each of the last 30 days.</summary>
public sealed class AdDataManager : SingletonCloudSavableDataManager<AdDataManager, AdData>
{
    private const int KeptDays = 30;

    /// <summary>Raised after a rewarded video has been counted, later than <see cref="AdDataUpdated"/>.</summary>
    public static event Action? RewardsDataUpdated;
    /// <summary>Raised after an interstitial ad has been counted, later than <see cref="AdDataUpdated"/>.</summary>
    public static event Action? IntersDataUpdated;
    /// <summary>Raised after an ad of either kind has been counted.</summary>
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
