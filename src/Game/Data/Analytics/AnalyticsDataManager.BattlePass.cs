/*
 * Sends the club's events to analytics and keeps the current season's counters in the saved
 * record. OnBattlePassStarted replaces those counters, so it must run before the season's other
 * calls. OnBattlePassProgressUpdated stores how a level was reached, and OnBattlePassRewardTaken
 * looks that up by the same level number.
 */
using Lumora.Online;

namespace Lumora.Data;

// Reports about the Lantern Club.
public sealed partial class AnalyticsDataManager
{
    public static void OnBattlePassUnlocked() => Analytics.TrackEvent("battle_pass_unlocked", "");

    /// <param name="increment">Whether the season follows another one, and its number goes up by one.</param>
    public static void OnBattlePassStarted(bool increment)
    {
        // After season 3 this gives 4 with increment and 3 without; the counters start afresh
        // either way.
        var index = BattlePassData.Index + (increment ? 1 : 0);
        Analytics.TrackEvent("battle_pass_started", index, 0, Pass(isPremium: false));
        Instance.Data.BattlePassData = new() { Index = index };
        Instance.Save();
    }

    /// <param name="incomeType">What the level was reached with: "free", "quest" or "gems".</param>
    public static void OnBattlePassProgressUpdated(int level, int minutesPassed, bool isPremium, string incomeType, bool isExtra)
    {
        // Extra rewards are numbered past the given level: at level 30 with two already reached,
        // the next is reported and stored as 33.
        if (isExtra)
            level += ++BattlePassData.ExtraRewardsReached;
        Analytics.Event("battle_pass_progress", level, minutesPassed, Pass(isPremium), 0, 0, incomeType, "");
        BattlePassData.Incomes[level] = incomeType;
        Instance.Save();
    }

    public static void OnBattlePassRewardTaken(int level, int minutesPassed, bool isPremium, bool isExtra)
    {
        if (isExtra)
        {
            // Claims have their own count, so with the same base level the first claim finds the
            // income stored for the first extra reward.
            level += ++BattlePassData.ExtraRewardsClaimed;
            Instance.Save();
        }
        Analytics.Event("battle_pass_reward_taken", level, minutesPassed, Pass(isPremium), 0, 0, BattlePassData.Incomes.GetValueOrDefault(level, "free"), "");
    }

    public static void OnBattlePassUpgraded(int level, int minutesPassed) => Analytics.TrackEvent("battle_pass_premium", level, minutesPassed, Pass(isPremium: true));

    /// <summary>Reports the end of the season, once.</summary>
    public static void OnBattlePassFinished(int levelsCount, int minutesPassed, bool isPremium)
    {
        // The flag is saved and stays set until OnBattlePassStarted puts in a new record.
        if (BattlePassData.IsFinished)
            return;
        Analytics.TrackEvent("battle_pass_finished", levelsCount, minutesPassed, Pass(isPremium));
        BattlePassData.IsFinished = true;
        Instance.Save();
    }

    public static void OnBattlePassFailed(int level, bool isPremium) => Analytics.TrackEvent("battle_pass_failed", level, 0, Pass(isPremium));

    private static string Pass(bool isPremium) => isPremium ? "premium" : "regular";
}
