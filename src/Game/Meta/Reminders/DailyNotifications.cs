namespace Lumora.Meta;

/// <summary>Tells the player that a new daily challenge has begun.</summary>
public sealed class DailyTaskStartedNotification : WordedNotification
{
    public override string Id => "DailyTaskStarted";
    protected override NotificationData? Data => NotificationsConfig.DailyTaskStarted;

    public override DateTime GetExecutionTime(DateTime now) =>
        DailyChallengeDataManager.IsDailyChallengesUnlocked && DailyChallengeDataManager.NextRewardTimer is { } timer ? now + timer.TimeLeft : Never;
}

/// <summary>Tells the player that the daily challenge ends soon, if it is not completed.</summary>
public sealed class DailyTaskEndingNotification : WordedNotification
{
    private static readonly TimeSpan Before = TimeSpan.FromHours(5);
    private DateTime _endTime;

    public override string Id => "DailyTaskEnding";
    public override DateTime EndTime => _endTime;
    public override bool AnnouncesEnd => true;
    protected override NotificationData? Data => NotificationsConfig.DailyTaskEnding;

    public override DateTime GetExecutionTime(DateTime now)
    {
        if (!DailyChallengeDataManager.IsDailyChallengesUnlocked || DailyChallengeDataManager.IsCollected || DailyChallengeDataManager.NextRewardTimer is not { } timer)
            return Never;
        _endTime = now + timer.TimeLeft;
        return _endTime - Before;
    }
}

/// <summary>Tells the player that a daily reward waits, or will wait from midnight on.</summary>
public sealed class DailyRewardAvailableNotification : WordedNotification
{
    public override string Id => "DailyRewardAvailable";
    protected override NotificationData? Data => NotificationsConfig.DailyRewardAvailable;

    public override DateTime GetExecutionTime(DateTime now) =>
        !DailyRewardDataManager.IsDailyRewardsUnlocked ? Never
        : DailyRewardDataManager.IsAnyDailyRewardAvailable ? now.AddSeconds(5)
        : now.Date.AddDays(1);
}
