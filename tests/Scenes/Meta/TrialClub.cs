using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>Runs a season of the club for scenes and tests, whatever the player's level and the date.</summary>
public static class TrialClub
{
    /// <summary>Begins a season of the club with its feature, or goes on with the one that runs.</summary>
    /// <param name="points">The player's points in the season.</param>
    public static void Start(int points = 0)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BattlePass, forced: true);
        BattlePassDataManager.AdjustProgress(points - BattlePassDataManager.CurrentProgress);
    }

    /// <summary>Takes the free rewards of all levels of the club below this one.</summary>
    public static void TakeBelow(int level)
    {
        for (var i = 0; i < level; i++)
            BattlePassDataManager.OnLevelRewardCollected(i, isPremium: false, []);
    }

    /// <summary>Completes so many of the club's quests that the player sees.</summary>
    public static void FinishQuests(int count)
    {
        foreach (var task in BattlePassDataManager.GetAvailableTasks().Take(count))
            (BattlePassDataManager.TasksData!.Progresses[task.SaveId].Progress, BattlePassDataManager.TasksData.Progresses[task.SaveId].IsCompleted) = (task.Condition, true);
    }

    /// <summary>Ends the season of the club, as if the player came back after it.</summary>
    public static void End() => BattlePassDataManager.PassData.EndTime = Clock.Now;

    public static async Task<T> Opened<T>() where T : BasePopup
    {
        await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
        return BasePopup.Get<T>()!;
    }
}
