using Lumora.Data;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Meta;

/// <summary>Counts progress in the daily challenge, and begins a new one every day. A task is paid in the step that completes it.</summary>
public sealed class DailyChallengeDataManager : SingletonCloudSavableDataManager<DailyChallengeDataManager, DailyChallengeData>
{
    /// <summary>Raised when a task is completed, with its id.</summary>
    public static event Action<string>? TaskCollected;
    public static event Action? ChallengeCollected;
    /// <summary>Raised at each tick of the countdown, with the time until the next challenge.</summary>
    public static event Action<TimeSpan>? ResetTimerTick;
    /// <summary>Raised when the next challenge has begun.</summary>
    public static event Action? ResetTimerElapsed;

    /// <summary>Counts down to the next challenge. Each challenge has a new timer, and there is none while the feature is locked.</summary>
    public static Timer? NextRewardTimer { get; private set; }

    public static bool IsDailyChallengesUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DailyTasks);
    public static bool IsCollected => Record.Collected;
    public static bool IsRewardCollected => Record.RewardCollected;

    /// <summary>The challenge of the recorded room, or the first of all challenges if that room has none.</summary>
    public static DailyChallenge? CurrentChallenge =>
        DailyChallengesConfig.Challenges.TryGetValue(Record.Room == Room.Placeholder ? RoomManager.CurrentRoom : Record.Room, out var challenge)
            ? challenge
            : DailyChallengesConfig.Challenges.Values.FirstOrDefault();

    /// <summary>The number of completed tasks out of all.</summary>
    public static ChallengeProgress Progress => CurrentChallenge?.Tasks is { } tasks
        ? new(tasks.Count(static task => task.Value.Amount == GetTaskCompletedAmount(task.Key)), tasks.Count)
        : default;

    private static DailyChallengeData Record => Instance.Data;

    public static void Init() => FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.DailyTasks, static () =>
    {
        StartNewTimer();
        ChallengeTasksManager.SubscribeOnTasks(CompleteTask);
    });

    public static int GetTaskCompletedAmount(string id) => GetTask(id).CompletedAmount;
    public static int GetLastSeenTaskCompletedAmount(string id) => GetTask(id).LastSeenCompletedAmount;

    public static void OnTaskCompletedAmountSeen(string id)
    {
        GetTask(id).LastSeenCompletedAmount = GetTaskCompletedAmount(id);
        Instance.Save();
    }

    /// <summary>Adds to a task's count until that meets the goal. A count that is already beyond a lowered goal never meets it.</summary>
    public static void CompleteTask(string id, int times = 1)
    {
        if (IsCollected || CurrentChallenge is not { } challenge || !challenge.Tasks.TryGetValue(id, out var goal) || GetTask(id) is not { Collected: false } task)
            return;
        for (var i = 0; i < times && !task.Collected; i++)
            task.Collected = ++task.CompletedAmount == goal.Amount;
        var isAllDone = Record.Collected = Record.Tasks.Values.Count(static each => each.Collected) == challenge.Tasks.Count;
        if (task.Collected)
            DataFolder.WriteTogether();
        Instance.Save();

        if (task.Collected)
        {
            DailyChallengeManager.Credit(goal.Reward, fliesLater: DailyChallengeManager.SlotOnShow != null);
            Analytics.TrackEvent("daily_challenge_complete", id);
            TaskCollected.Raise(id);
        }
        if (isAllDone)
            ChallengeCollected.Raise();
    }

    /// <summary>Records that the full reward was paid.</summary>
    public static void CollectChallengeReward()
    {
        Analytics.TrackEvent("daily_challenge_full_reward", "");
        Record.RewardCollected = true;
        Instance.Save();
    }

    private static ChallengeTaskData GetTask(string id) => Record.Tasks.TryGetValue(id, out var task) ? task : Record.Tasks[id] = new();

    private static void StartNewTimer()
    {
        var now = Clock.Now;
        var resetToday = now.Date + DailyChallengesConfig.StartTimeOfDay;
        var next = resetToday <= now ? resetToday.AddDays(1) : resetToday;
        if (SavedMoments.CorrectEnd("Daily challenge", ref Record.ResetTime, next))
            Instance.Save();
        else if (Record.ResetTime < next)
        {
            if (IsCollected && !IsRewardCollected)
                DailyChallengeManager.CollectAndApplyChallengeReward();
            Instance.Data = new() { ResetTime = next, Room = resetToday <= now ? RoomManager.CurrentRoom : Room.Placeholder };
            Instance.Save();
        }

        NextRewardTimer = new();
        NextRewardTimer.Tick += OnTick;
        NextRewardTimer.Elapsed += OnResetTimerElapsed;
        NextRewardTimer.StartTimer(LocalTime.Until(Record.ResetTime));
    }

    private static void OnTick(TimeSpan timeLeft) => ResetTimerTick.Raise(timeLeft);

    private static void OnResetTimerElapsed()
    {
        // The old timer's last tick, a zero, would come after the first one of the new day.
        NextRewardTimer!.Tick -= OnTick;
        StartNewTimer();
        ResetTimerElapsed.Raise();
    }
}
