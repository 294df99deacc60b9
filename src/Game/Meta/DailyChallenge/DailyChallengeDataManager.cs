using Lumora.Data;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Meta;

/// <summary>Counts towards the day's challenge and begins a new one every day. A task is paid in the step that finishes it.</summary>
public sealed class DailyChallengeDataManager : SingletonCloudSavableDataManager<DailyChallengeDataManager, DailyChallengeData>
{
    /// <summary>With the task's id.</summary>
    public static event Action<string>? TaskCollected;
    public static event Action? ChallengeCollected;
    /// <summary>The time until the next challenge.</summary>
    public static event Action<TimeSpan>? ResetTimerTick;
    /// <summary>The next challenge has begun.</summary>
    public static event Action? ResetTimerElapsed;

    /// <summary>A new one for every challenge; none while the feature is locked.</summary>
    public static Timer? NextRewardTimer { get; private set; }

    public static bool IsDailyChallengesUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DailyTasks);
    public static bool IsCollected => Record.Collected;
    public static bool IsRewardCollected => Record.RewardCollected;
    /// <summary>When the present challenge ends, in local time.</summary>
    public static DateTime ResetTime => Record.ResetTime;

    /// <summary>A room without a challenge has the first one.</summary>
    public static DailyChallenge? CurrentChallenge =>
        DailyChallengesConfig.Challenges.TryGetValue(Record.Room == Room.Placeholder ? RoomManager.CurrentRoom : Record.Room, out var challenge)
            ? challenge
            : DailyChallengesConfig.Challenges.Values.FirstOrDefault();

    /// <summary>Tasks that are done, of all.</summary>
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

    /// <summary>Counts one by one and stops at the goal. A count that is beyond a lowered goal never meets it.</summary>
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

    /// <summary>Notes that the full reward was paid.</summary>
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
        // Its last tick, a zero, would come after the first one of the new day.
        NextRewardTimer!.Tick -= OnTick;
        StartNewTimer();
        ResetTimerElapsed.Raise();
    }
}
