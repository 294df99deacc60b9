using Lumora.Data;

namespace Lumora.Merge;

// Recharges of generators that cost no gems: those for a video, and the free ones that the player holds.
public sealed partial class MergeDataManager
{
    private int _adRechargeShowCountPerSession;

    public ParentRechargeRewardData ParentRechargeRewardData => Data.ParentRechargeRewardData;
    public long ParentFreeRechargeCount => ParentRechargeRewardData.FreeRechargeCount;

    /// <summary>Whether a generator can be recharged for a video. There is a limit for each day, and one for each launch of the game.</summary>
    public bool IsParentAdRechargeAvailable =>
        TodaysRecharges().AdRechargeDayLimit > 0 && _adRechargeShowCountPerSession < ConstantsConfig.ParentSettings.AdRechargeSessionLimit;

    public bool IsRechargePopupCountInLimit => TodaysRecharges().DailyOpenedCount < GameConfig.TokenParentRechargeRewardConfig.AmountPerDay;

    public void OnParentRechargePopupShowed()
    {
        TodaysRecharges().DailyOpenedCount++;
        Save();
    }

    public void OnParentAdRechargeShowed()
    {
        _adRechargeShowCountPerSession++;
        TodaysRecharges().AdRechargeDayLimit--;
        Save();
    }

    /// <param name="amount">The number of free recharges. The largest int stands for no limit.</param>
    public void AddFreeParentRecharges(int amount) =>
        SetFreeParentRecharges(amount == Unlimited || ParentFreeRechargeCount == Unlimited ? amount : ParentFreeRechargeCount + amount);

    public void SpendFreeParentCharge() => SetFreeParentRecharges(ParentFreeRechargeCount == Unlimited ? Unlimited : Math.Max(0, ParentFreeRechargeCount - 1));
    public void ResetFreeParentRecharges() => SetFreeParentRecharges(0);

    private void SetFreeParentRecharges(long count)
    {
        ParentRechargeRewardData.FreeRechargeCount = count;
        Save();
    }

    /// <summary>Returns today's numbers of recharges. The first call after midnight, in local time, resets them.</summary>
    private ParentRechargeRewardData TodaysRecharges()
    {
        var counters = ParentRechargeRewardData;
        var midnight = Clock.Now.Date.AddDays(1);
        if (SavedMoments.Believed($"{ContainerId} recharges", counters.RechargeRewardResetTime, midnight) > Clock.Now)
            return counters;
        counters.DailyOpenedCount = 0;
        counters.AdRechargeDayLimit = ConstantsConfig.ParentSettings.AdRechargeDayLimit;
        counters.RechargeRewardResetTime = midnight;
        Save();
        return counters;
    }
}
