using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>A season of the club for scenes and tests, whatever the player's level and the day.</summary>
public static class TrialClub
{
    /// <summary>Begins the season with its feature, or goes on with the one that runs.</summary>
    /// <param name="points">So many in all.</param>
    public static void Start(int points = 0)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BattlePass, forced: true);
        BattlePassDataManager.AdjustProgress(points - BattlePassDataManager.CurrentProgress);
    }

    /// <summary>Takes all cards of the levels below.</summary>
    public static void TakeBelow(int level)
    {
        for (var i = 0; i < level; i++)
            BattlePassDataManager.OnLevelRewardCollected(i, isPremium: false, []);
    }

    /// <summary>So many of the quests that she sees are done.</summary>
    public static void FinishQuests(int count)
    {
        foreach (var task in BattlePassDataManager.GetAvailableTasks().Take(count))
            (BattlePassDataManager.TasksData!.Progresses[task.SaveId].Progress, BattlePassDataManager.TasksData.Progresses[task.SaveId].IsCompleted) = (task.Condition, true);
    }

    /// <summary>The season is over, as a player finds it who comes back later.</summary>
    public static void End() => BattlePassDataManager.PassData.EndTime = Clock.Now;

    public static async Task<T> Opened<T>() where T : BasePopup
    {
        await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
        return BasePopup.Get<T>()!;
    }
}
