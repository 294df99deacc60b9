using Lumora.Data;

namespace Lumora.Meta;

/// <summary>The course of a season of the pass. Nothing in the game begins one yet.</summary>
public static class BattlePassDataManager
{
    private static int _notificationsCount;

    public static event Action? Finished;
    /// <summary>With the badge's new number.</summary>
    public static event Action<int>? NotificationValueChanged;
    /// <summary>With the quest's progress before.</summary>
    public static event Action<int, BattlePassTaskSaveData, BaseBattlePassTask>? TaskDataUpdated;

    public static bool IsFeatureAvailable => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.BattlePass);
    public static bool IsTicketPurchased { get; set; }
    public static bool InProgress => Timer.IsStarted;
    /// <summary>The season's points.</summary>
    public static int CurrentProgress { get; set; }
    public static Timer Timer => field ??= CreateTimer();

    public static int GetNotificationsCount() => _notificationsCount;
    public static void SetNotificationsCount(int count) => NotificationValueChanged.Raise(_notificationsCount = count);
    public static void OnTaskProgress(int oldProgress, BattlePassTaskSaveData taskData, BaseBattlePassTask task) => TaskDataUpdated.Raise(oldProgress, taskData, task);

    public static void Begin(TimeSpan duration) => Timer.StartTimer(duration);

    public static void Finish()
    {
        Timer.Break();
        Finished.Raise();
    }

    private static Timer CreateTimer()
    {
        var timer = new Timer();
        timer.Elapsed += Finish;
        return timer;
    }
}
