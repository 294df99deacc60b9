using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>
/// Keeps the score of the Lantern Club: its seasons, points, rewards, ticket and quests. A season is over for good once its
/// end has been claimed, and only then the next one takes its place.
/// </summary>
public sealed partial class BattlePassDataManager : SingletonCloudSavableDataManager<BattlePassDataManager, BattlePassData>
{
    /// <summary>The lantern stall, a generator that comes with one of the tickets.</summary>
    public const TokenType TokenType = Merge.TokenType.BattlePassProducer;
    public const int TokenLevel = 1;

    /// <summary>Raised when a season has begun.</summary>
    public static event Action? Started;
    /// <summary>Raised when the season is over and its rewards wait to be claimed.</summary>
    public static event Action? Finished;
    public static event Action? TicketPurchased;
    /// <summary>Raised when the number on the club's badge may have changed, with the new number.</summary>
    public static event Action<int>? NotificationValueChanged;

    public static BattlePassData PassData => Instance.Data;
    /// <summary>The player's points in this season.</summary>
    public static int CurrentProgress => PassData.Progress;
    public static bool IsTicketPurchased => PassData.IsTicketPurchased;

    public static bool IsFeatureUnlocked => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.BattlePass);
    public static bool IsFeatureAvailable => FeaturesUnlockDataManager.IsFeatureAvailable(FeatureNames.BattlePass);

    public static BattlePassTokenProduct? TicketProduct => PurchaseConfig.BattlePassTokenProduct;
    /// <summary>The ticket that also brings the lantern stall.</summary>
    public static BattlePassTokenProduct? CoolTicketProduct => PurchaseConfig.BattlePassCoolTokenProduct;

    public static bool ShowStartPopup => InProgress && !(PassData.StartScreenShown && TutorialController.IsStepCompleted(TutorialId.BattlePass));
    public static bool ShowEndPopup => !PassData.EndScreenShown && PassData.EndTime != default && PassData.EndTime <= Clock.Now;
    public static bool ShowTasksPopup => InProgress && !ShowStartPopup && PassData.ShowTasksOnRestart;

    private static GameContainer MainBoard => GameService.MainGameContainer;

    /// <summary>The number of quests, levels and extra rewards that wait to be collected.</summary>
    public static int GetNotificationsCount()
    {
        if (PassData.TasksData is null)
            return 0;
        var count = GetProgressDataNotificationCount() + GetExtraRewardsCount();
        var reached = GetReachedLevel();
        foreach (var level in BattlePassConfig.LevelRewards)
            if (level.Level <= reached)
                count += (IsCollected(level.Level, isPremium: false) ? 0 : 1) + (IsTicketPurchased && !IsCollected(level.Level, isPremium: true) ? 1 : 0);
        return count;
    }

    public static void OnStartPopupShown()
    {
        if (!TutorialController.IsStepCompleted(TutorialId.BattlePass))
            foreach (var task in Tasks.Values)
                task.Run();
        PassData.StartScreenShown = true;
        Instance.Save();
    }

    private static void TellNotifications() => NotificationValueChanged.Raise(GetNotificationsCount());
}
