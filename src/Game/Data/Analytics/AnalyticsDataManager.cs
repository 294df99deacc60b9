using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Story;
using Newtonsoft.Json.Linq;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Data;

/// <summary>
/// What the reports about this player are built from. Four milestones count side by side: a number of energy spendings
/// and a delivered order, each on the main board and on an event's.
/// </summary>
public sealed partial class AnalyticsDataManager : SingletonCloudSavableDataManager<AnalyticsDataManager, AnalyticsData>
{
    public const string EnergyMilestoneId = "energy_milestone";
    public const string TaskMilestoneId = "task_completed";
    public const string EventEnergyMilestoneId = "event_energy_milestone";
    public const string EventTaskMilestoneId = "event_task_completed";

    private const string EventMark = "event";

    private static float _countedUntil;
    private static bool _isCounting;

    /// <summary>By their ids.</summary>
    public static IReadOnlyDictionary<string, MilestoneData> MilestoneDatas => Pairs.ToDictionary(static pair => pair.Id, static pair => pair.MilestoneData);
    /// <summary>A tester has opened all features.</summary>
    public static bool IsTriggersForceUnlocked => Instance.Data.IsTriggersForceUnlocked;
    public static BattlePassAnalyticsData BattlePassData => Instance.Data.BattlePassData;
    public static int BurstBubblesCount => Instance.Data.BurstBubblesCount;
    public static int UnlockedWebCount => Instance.Data.UnlockedWebCount;
    public static int SoldTokensCount => Instance.Data.SoldTokensCount;
    public static int DiscardedTokensCount => Instance.Data.DiscardedTokensCount;
    public static int RewindEpisodesCount => Instance.Data.RewindEpisodesCount;

    private static List<MilestonePairData> Pairs => Instance.Data.MilestoneDataPairs;
    private static bool IsEventBoard => Analytics.CurrentGameId != GameService.MainContainerId;

    /// <summary>Before the player's tags, which read what is counted here.</summary>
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

    /// <summary>Writes the record anew for a new version of the game.</summary>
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

    /// <summary>Once for each time that a board's energy goes down, by however much.</summary>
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

    /// <summary>Before other orders take its place.</summary>
    /// <param name="gameId">The order's board. Which milestone it is follows the board on show.</param>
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

    /// <summary>What is known of a board's orders. A new entry reaches the file with the next save.</summary>
    public static MergeTaskData GetMergeData(string fieldId) =>
        Instance.Data.MergeTaskData.TryGetValue(fieldId, out var data) ? data : Instance.Data.MergeTaskData[fieldId] = new();

    /// <summary>Of the orders that paid in it.</summary>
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

    /// <summary>How often energy was spent since this was last asked.</summary>
    public static int GetSpentEnergyContext()
    {
        var count = Instance.Data.EnergySpentContext;
        if (count == 0)
            return 0;
        Instance.Data.EnergySpentContext = 0;
        Instance.Save();
        return count;
    }

    /// <summary>Begins to count afresh.</summary>
    public static void ResetMilestoneData(string id, bool resetLevel)
    {
        if (Pairs.Find(pair => pair.Id == id) is not { } pair)
            return;
        CountTime();
        pair.MilestoneData = Create(id, resetLevel ? 1 : pair.MilestoneData.Level);
        pair.MilestoneData.SessionsCount = 1;
        Instance.Save();
    }

    /// <summary>For the next event with a board.</summary>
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

    /// <summary>Names the latest task of a room by how many of its parts have been begun, and its place in the current one.</summary>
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

    // A record that changed every second would never let a standing board rest, nor the cloud: it takes the time along
    // whenever it is written.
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
            // A lesson may hold the save back.
            CountTime();
            Instance.Save();
        }
        (_countedUntil, _isCounting) = (Clock.Time, !isPaused);
    }
}
