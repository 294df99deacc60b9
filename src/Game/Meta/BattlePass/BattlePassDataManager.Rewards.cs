using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

// The season's points, and the rewards that they pay.
public sealed partial class BattlePassDataManager
{
    public static int GetReachedLevel() => BattlePassConfig.GetReachedLevel(CurrentProgress);

    /// <summary>The number of extra rewards that are earned and not yet taken.</summary>
    public static int GetExtraRewardsCount() => BattlePassConfig.ExtraReward is { Likes: > 0 } extra ? PassData.ExtraRewardProgress / extra.Likes : 0;

    public static bool IsCollected(int level, bool isPremium) =>
        PassData.LevelsProgresses.TryGetValue(level, out var taken) && (isPremium ? taken.IsPremiumCollected : taken.IsFreeCollected);

    /// <summary>Adds points to the season, or takes some if the value is negative. Points beyond the last level fill the extra reward.</summary>
    public static void AdjustProgress(int value)
    {
        var (pass, most) = (PassData, BattlePassConfig.GetMaxProgress());
        var (level, extras) = (GetReachedLevel(), GetExtraRewardsCount());
        var points = Math.Max(0, (long)pass.Progress + value);
        pass.Progress = (int)Math.Min(points, most);
        pass.ExtraRewardProgress = (int)Math.Min(int.MaxValue, pass.ExtraRewardProgress + points - pass.Progress);
        Instance.Save();
        TellNotifications();

        var reached = GetReachedLevel();
        while (level < reached)
            ReportProgress(++level, "quest");
        for (; extras < GetExtraRewardsCount(); extras++)
            ReportProgress(reached, "quest", isExtra: true);
    }

    public static void DebugUpdateProgress(int value) => AdjustProgress(value);

    /// <summary>Pays the free or the gold reward of a level, once. Its tokens go to the main board.</summary>
    /// <param name="rewards">The places in the world where the parts of the reward are shown. Currencies fly off from there.</param>
    /// <returns>The flights of the currencies.</returns>
    public static List<Task> OnLevelRewardCollected(int level, bool isPremium, IReadOnlyList<Vector3> rewards)
    {
        if (level > GetReachedLevel() || IsCollected(level, isPremium) || (isPremium && !IsTicketPurchased) || BattlePassConfig.GetLevelData(level) is not { } data)
            return [];
        DataFolder.WriteTogether();
        MarkCollected(level, isPremium);
        List<Task> flights = [];
        foreach (var (i, reward) in (isPremium ? data.PremiumReward : data.FreeReward).Rewards.Index())
        {
            Grant(reward);
            if (reward.Currency != Currency.Unknown && i < rewards.Count && MainTopBar.Get(reward.Currency) is { } bar)
                flights.Add(bar.ApplyWithEffects(rewards[i], LayerHelper.Popup, reward.CurrencyAmount));
        }
        Instance.Save();
        TellNotifications();
        AnalyticsDataManager.OnBattlePassRewardTaken(level, MinutesPassed, isPremium, isExtra: false);
        return flights;
    }

    public static void OnExtraRewardCollected()
    {
        if (GetExtraRewardsCount() == 0 || BattlePassConfig.ExtraReward is not { PremiumReward.Rewards: [var reward, ..] } extra)
            return;
        DataFolder.WriteTogether();
        PassData.ExtraRewardProgress -= extra.Likes;
        GrantToken(reward);
        Instance.Save();
        TellNotifications();
        AnalyticsDataManager.OnBattlePassRewardTaken(BattlePassConfig.MaxLevel, MinutesPassed, IsTicketPurchased, isExtra: true);
    }

    /// <summary>Raises the season's points to the next level, which the player has paid for.</summary>
    public static void OnLevelPurchased()
    {
        var level = GetReachedLevel() + 1;
        PassData.Progress = BattlePassConfig.GetLikes(level);
        Instance.Save();
        TellNotifications();
        ReportProgress(level, "gems");
    }

    /// <summary>Reports to the analytics that the player has reached the last level.</summary>
    public static void OnMaxLevelReached() =>
        AnalyticsDataManager.OnBattlePassFinished(BattlePassConfig.LevelRewards.Count, MinutesPassed, IsTicketPurchased);

    /// <summary>All rewards that are earned and not yet taken, for the claim at the season's end.</summary>
    public static List<BattlePassRewardData> GetAvailableRewards()
    {
        List<BattlePassRewardData> rewards = [];
        var reached = GetReachedLevel();
        foreach (var level in BattlePassConfig.LevelRewards)
        {
            if (level.Level > reached)
                continue;
            if (!IsCollected(level.Level, isPremium: false))
                rewards.AddRange(level.FreeReward.Rewards);
            if (IsTicketPurchased && !IsCollected(level.Level, isPremium: true))
                rewards.AddRange(level.PremiumReward.Rewards);
        }
        if (reached == BattlePassConfig.MaxLevel && BattlePassConfig.ExtraReward is { } extra)
            for (var i = GetExtraRewardsCount(); i > 0; i--)
                rewards.AddRange(extra.PremiumReward.Rewards);
        return rewards;
    }

    /// <summary>Closes a season that is over, once, and pays what is left if the caller wants it. The next season can begin then.</summary>
    public static void CollectEndSeasonRewards(bool collectRewards)
    {
        if (!ShowEndPopup)
            return;
        DataFolder.WriteTogether();
        if (collectRewards)
        {
            var rewards = GetAvailableRewards();
            rewards.ForEach(Grant);
            foreach (var level in BattlePassConfig.LevelRewards.Where(static level => level.Level <= GetReachedLevel()))
            {
                MarkCollected(level.Level, isPremium: false);
                if (IsTicketPurchased)
                    MarkCollected(level.Level, isPremium: true);
            }
            foreach (var currency in rewards.Select(static reward => reward.Currency).Where(static currency => currency != Currency.Unknown).Distinct())
                MainTopBar.CatchUp(currency);
        }
        PassData.EndScreenShown = true;
        Instance.Save();
        SetupEventStart();
    }

    private static void ReportProgress(int level, string incomeType, bool isExtra = false) =>
        AnalyticsDataManager.OnBattlePassProgressUpdated(level, MinutesPassed, IsTicketPurchased, incomeType, isExtra);

    private static void MarkCollected(int level, bool isPremium)
    {
        if (!PassData.LevelsProgresses.TryGetValue(level, out var taken))
            taken = PassData.LevelsProgresses[level] = new();
        if (isPremium)
            taken.IsPremiumCollected = true;
        else
            taken.IsFreeCollected = true;
    }

    private static void Grant(BattlePassRewardData reward)
    {
        if (reward.Currency != Currency.Unknown)
            PlayerDataManager.Adjust(reward.CurrencyAmount, reward.Currency, GamePlacement.BattlePassLevel, CurrencyBarUpdateType.None);
        GrantToken(reward);
    }

    private static void GrantToken(BattlePassRewardData reward)
    {
        if (reward.TokenType != TokenType.Empty)
            MainBoard.MergeRewardManager.AddReward(new(reward.TokenType, reward.TokenLevel));
    }
}
