using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Story;
using Newtonsoft.Json.Linq;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Data;

/// <summary>Counts what the reports about the player are built from. There are four milestones: a number of energy spendings and a delivered order,
/// each on the main board and on an event's board.</summary>
public sealed partial class AnalyticsDataManager : SingletonCloudSavableDataManager<AnalyticsDataManager, AnalyticsData>
{
    public const string EnergyMilestoneId = "energy_milestone";
    public const string TaskMilestoneId = "task_completed";
    public const string EventEnergyMilestoneId = "event_energy_milestone";
    public const string EventTaskMilestoneId = "event_task_completed";

    private const string EventMark = "event";

    private static float _countedUntil;
    private static bool _isCounting;

    /// <summary>The counters of all milestones, by their ids.</summary>
    public static IReadOnlyDictionary<string, MilestoneData> MilestoneDatas => Pairs.ToDictionary(static pair => pair.Id, static pair => pair.MilestoneData);
    /// <summary>Whether a tester has unlocked all features.</summary>
    public static bool IsTriggersForceUnlocked => Instance.Data.IsTriggersForceUnlocked;
    public static BattlePassAnalyticsData BattlePassData => Instance.Data.BattlePassData;
    public static int BurstBubblesCount => Instance.Data.BurstBubblesCount;
    public static int UnlockedWebCount => Instance.Data.UnlockedWebCount;
    public static int SoldTokensCount => Instance.Data.SoldTokensCount;
    public static int DiscardedTokensCount => Instance.Data.DiscardedTokensCount;
    public static int RewindEpisodesCount => Instance.Data.RewindEpisodesCount;

    private static List<MilestonePairData> Pairs => Instance.Data.MilestoneDataPairs;
    private static bool IsEventBoard => Analytics.CurrentGameId != GameService.MainContainerId;

    /// <summary>Begins a session and starts to count. It runs before the player's tags, which read these counters.</summary>
    public static void Init()
    {
        foreach (var id in (string[])[EnergyMilestoneId, TaskMilestoneId, EventEnergyMilestoneId, EventTaskMilestoneId])
            GetOrCreate(id);
        CountInAll(static milestone => milestone.SessionsCount++);
        (_countedUntil, _isCounting) = (Clock.Time, true);
        MainThreadHelper.ApplicationPauseStatusChanged += OnPauseChanged;

        TokenBubble.PopCompleted += static _ => Count(ref Instance.Data.BurstBubblesCount);
        TokenLocked.WebRemoveCalled += static _ => Count(ref Instance.Data.UnlockedWebCount);
        GameController.TokenSoldStatic += static _ => Count(ref Instance.Data.SoldTokensCount);
        GameController.TokenDiscardedStatic += static _ => Count(ref Instance.Data.DiscardedTokensCount);
        EpisodeTimeScaleManager.RewindClicked += static (_, _) => Count(ref Instance.Data.RewindEpisodesCount);
        TikTokGameController.SkipClicked += static (_, _) => Count(ref Instance.Data.RewindEpisodesCount);
        PhoneChatRunner.SkipClicked += static _ => Count(ref Instance.Data.RewindEpisodesCount);
        IntroCartoonStage.SkipClicked += static (_, _) => Count(ref Instance.Data.RewindEpisodesCount);
    }

    /// <summary>Saves the record in the present format after an update of the game.</summary>
    public static void Migrate() => Instance.Save();

    public static void OnCurrencySpent(Currency currency, int amount) => CountInAll(milestone =>
    {
        switch (currency)
        {
            case Currency.Bucks: milestone.SpentBucks += amount; break;
            case Currency.Stars: milestone.SpentStars += amount; break;
            case Currency.Gems: milestone.SpentGems += amount; break;
        }
    });

    public static void OnAdsRewardShown() => CountInAll(static milestone => milestone.AdsRewardsCount++);
    public static void OnInterstitialShown() => CountInAll(static milestone => milestone.InterstitialsCount++);
    public static void OnInAppTaken() => CountInAll(static milestone => milestone.TakenInAppsCount++);
    public static void OnRoomTaskCompleted() => CountInAll(static milestone => milestone.CompletedPinsCount++);

    /// <summary>Counts one spending of energy, whatever its amount, and reports the milestone when enough have come together.</summary>
    public static void TrackSpentEnergy()
    {
        var isEvent = IsEventBoard;
        Instance.Data.EnergySpentContext++;
        foreach (var pair in Pairs)
            if (pair.Id.Contains(EventMark, StringComparison.Ordinal) == isEvent)
                pair.MilestoneData.SpentEnergy++;
        Instance.Save();

        var id = isEvent ? EventEnergyMilestoneId : EnergyMilestoneId;
        if (Find(id) is not { } milestone || milestone.SpentEnergy < ConstantsConfig.LevelTrackEnergyAmount)
            return;
        milestone.Level++;
        Analytics.TrackEnergyMilestone();
        ResetMilestoneData(id, resetLevel: false);
    }

    /// <summary>Counts a delivered order and reports its milestone. It must be called before other orders take its place.</summary>
    /// <param name="gameId">The board of the order. The milestone, however, is that of the board on show.</param>
    public static void OnTaskCompleted(TaskData taskData, string gameId)
    {
        var board = GetMergeData(gameId);
        foreach (var reward in taskData.Rewards)
            if (reward.HasCurrencyReward)
                board.CompletedTasksCounts[reward.Currency.Currency] = board.CompletedTasksCounts.GetValueOrDefault(reward.Currency.Currency) + 1;
        board.LastCompletedTaskId = taskData.Id;
        TasksLifetimeDataManager.OnTaskCompleted(taskData);

        var id = IsEventBoard ? EventTaskMilestoneId : TaskMilestoneId;
        if (GetOrCreate(id) is not TaskMilestoneData)
            ResetMilestoneData(id, resetLevel: false);
        var milestone = (TaskMilestoneData)Find(id)!;
        milestone.ProcessTaskData(taskData);
        Analytics.TrackTaskCompleted();
        milestone.Level++;
        TasksLifetimeDataManager.RemoveTaskData(taskData);
        ResetMilestoneData(id, resetLevel: false);
    }

    /// <summary>Returns what is known about a board's orders. A new entry reaches the file with the next save.</summary>
    public static MergeTaskData GetMergeData(string fieldId) =>
        Instance.Data.MergeTaskData.TryGetValue(fieldId, out var data) ? data : Instance.Data.MergeTaskData[fieldId] = new();

    /// <summary>Returns how many delivered orders of a board have paid this currency.</summary>
    public static int GetCompletedTasksCount(string gameId, Currency currency) => GetMergeData(gameId).CompletedTasksCounts.GetValueOrDefault(currency);

    public static int GetCompletedTasksCount(string gameId) =>
        GetCompletedTasksCount(gameId, Currency.Bucks) + GetCompletedTasksCount(gameId, Currency.Stars) + GetCompletedTasksCount(gameId, Currency.EventExp);

    public static string GetLastCompletedTaskId(string gameId) => GetMergeData(gameId).LastCompletedTaskId;

    public static int GetLevel(string milestoneId) => Find(milestoneId)?.Level ?? 1;

    public static JObject GetCountersJsonObject(string id)
    {
        CountTime();
        return Find(id)?.ToJsonObject(id) ?? [];
    }

    /// <summary>Returns how often energy was spent since the last call.</summary>
    public static int GetSpentEnergyContext()
    {
        var count = Instance.Data.EnergySpentContext;
        if (count == 0)
            return 0;
        Instance.Data.EnergySpentContext = 0;
        Instance.Save();
        return count;
    }

    /// <summary>Sets the counters of a milestone back to 0, and its level to 1 if <paramref name="resetLevel"/> is true.</summary>
    public static void ResetMilestoneData(string id, bool resetLevel)
    {
        if (Pairs.Find(pair => pair.Id == id) is not { } pair)
            return;
        CountTime();
        pair.MilestoneData = Create(id, resetLevel ? 1 : pair.MilestoneData.Level);
        pair.MilestoneData.SessionsCount = 1;
        Instance.Save();
    }

    /// <summary>Forgets the last event with a second board, before the next one begins.</summary>
    public static void ResetEventData()
    {
        Instance.Data.MergeTaskData.Remove(AdditionalGridEventDataManager.EventId);
        TasksLifetimeDataManager.KeepMainBoard();
        ResetMilestoneData(EventEnergyMilestoneId, resetLevel: true);
        ResetMilestoneData(EventTaskMilestoneId, resetLevel: true);
        Instance.Save();
    }

    public static void UnlockAllTriggers()
    {
        FeaturesUnlockDataManager.UnlockAllTriggers();
        Instance.Data.IsTriggersForceUnlocked = true;
        Instance.Save();
    }

    /// <summary>Returns an id for the latest task of a room: how many of the room's parts have been begun, and the task's position in the current
    /// part.</summary>
    public static string GetRoomPinId(Room room)
    {
        var (part, last, position) = (1, 0, 0);
        foreach (var id in HouseDataManager.GetRoomDataManager(room).GetCompletedIds())
        {
            if (HouseStorage.GetRoomTasksPackData(room)?.Packs.FirstOrDefault(pack => pack.Tasks.ContainsKey(id)) is not { RoomPart: var current })
                continue;
            position = current == last ? position + 1 : 1;
            part += current == last ? 0 : 1;
            last = current;
        }
        return $"Task-{part}-{position}";
    }

    protected override void WriteDataStorage()
    {
        CountTime();
        base.WriteDataStorage();
    }

    private static MilestoneData? Find(string id)
    {
        foreach (var pair in Pairs)
            if (pair.Id == id)
                return pair.MilestoneData;
        return null;
    }

    private static MilestoneData GetOrCreate(string id)
    {
        if (Find(id) is { } found)
            return found;
        Pairs.Add(new() { Id = id, MilestoneData = Create(id, level: 1) });
        Instance.Save();
        return Pairs[^1].MilestoneData;
    }

    private static MilestoneData Create(string id, int level) => id switch
    {
        EnergyMilestoneId or EventEnergyMilestoneId => new MilestoneData { Level = level },
        TaskMilestoneId or EventTaskMilestoneId => new TaskMilestoneData { Level = level },
        _ => throw new ArgumentOutOfRangeException(nameof(id), id, null),
    };

    private static void CountInAll(Action<MilestoneData> count)
    {
        foreach (var pair in Pairs)
            count(pair.MilestoneData);
        Instance.Save();
    }

    private static void Count(ref int counter)
    {
        counter++;
        Instance.Save();
    }

    // The time is added only when the record is written anyway. If the record changed every second, it would keep the disk and the cloud busy.
    private static void CountTime()
    {
        if (!_isCounting || (int)(Clock.Time - _countedUntil) is not (> 0 and var seconds))
            return;
        _countedUntil += seconds;
        foreach (var pair in Pairs)
            pair.MilestoneData.TimeSpent += seconds;
    }

    private static void OnPauseChanged(bool isPaused)
    {
        if (isPaused)
        {
            // During a lesson the save may be held back, but the time must still be counted.
            CountTime();
            Instance.Save();
        }
        (_countedUntil, _isCounting) = (Clock.Time, !isPaused);
    }
}
