using Lumora.Tutorials;

namespace Lumora.Meta;

// The quests of a season: their blocks, their progress and the points that they pay.
public sealed partial class BattlePassDataManager
{
    /// <summary>The types of quest blocks, in their order on the screen.</summary>
    private static readonly BattlePassTaskType[] BlockTypes = [BattlePassTaskType.Premium, BattlePassTaskType.Daily, BattlePassTaskType.Grind, BattlePassTaskType.Bonus];

    /// <summary>Raised when a quest has made progress, with its progress before.</summary>
    public static event Action<int, BattlePassTaskSaveData, BaseBattlePassTask>? TaskDataUpdated;
    /// <summary>Raised when the endless quest was collected and the next one has taken its place.</summary>
    public static event Action? TaskBlockAdded;

    /// <summary>The counters of quests, by <see cref="BattlePassTaskSaveData.SaveId"/>. Completed quests are no longer counted.</summary>
    public static Dictionary<string, BaseBattlePassTask> Tasks { get; } = [];
    /// <summary>The timers of the quest blocks, one for each block.</summary>
    public static List<BattlePassTasksBlockTimer> TasksTimers { get; } = [];

    public static BattlePassTasksSaveData? TasksData => PassData.TasksData;
    private static List<BattlePassTasksBlockData> Blocks => TasksData?.Blocks ?? [];

    public static Timer? GetTimer(BattlePassTaskType taskType) => TasksTimers.Find(timer => timer.TaskType == taskType)?.Timer;

    /// <summary>Whether quests of that type can be done and collected now.</summary>
    public static bool IsBlockAvailable(BattlePassTaskType type) => CanBeRegistered(type) && (type != BattlePassTaskType.Premium || IsTicketPurchased);

    /// <summary>Whether progress is counted for quests of that type. Premium quests are counted without a ticket too.</summary>
    public static bool CanBeRegistered(BattlePassTaskType taskType) => taskType switch
    {
        BattlePassTaskType.Premium => BattlePassConfig.PremiumTasksEnabled,
        BattlePassTaskType.Bonus => BattlePassConfig.BonusTasksEnabled && AllDailyQuestsCompleted(),
        _ => true,
    };

    public static bool AllDailyQuestsCompleted() => FindBlock(BattlePassTaskType.Daily) is { } daily && daily.Tasks.TrueForAll(static task => ProgressOf(task) is { IsCompleted: true });

    /// <summary>The quests that the club lists: first the completed ones that wait for the ticket, then all that are still to be done.</summary>
    public static List<BattlePassTaskSaveData> GetTasks() =>
    [
        .. IsTicketPurchased ? [] : TasksOf(static block => block.TaskType == BattlePassTaskType.Premium, static progress => progress.IsCompleted),
        .. TasksOf(static _ => true, static progress => !progress.IsCompleted),
    ];

    public static List<BattlePassTaskSaveData> GetAvailableTasks() => [.. TasksOf(static block => IsBlockAvailable(block.TaskType), static progress => !progress.IsCompleted)];

    /// <summary>The quests that are completed and not yet collected.</summary>
    public static List<BattlePassTaskSaveData> GetCompletedTasks() =>
        [.. TasksOf(static block => IsBlockAvailable(block.TaskType), static progress => progress is { IsCompleted: true, IsCollected: false })];

    public static int GetProgressDataNotificationCount() =>
        TasksOf(static block => block.TaskType != BattlePassTaskType.Premium || IsTicketPurchased, static progress => progress is { IsCompleted: true, IsCollected: false }).Count();

    public static void UpdateShowTasksFlag(bool value)
    {
        PassData.ShowTasksOnRestart = value;
        Instance.Save();
    }

    /// <summary>Pays the points of a completed quest, once. The next endless quest takes the place of a collected one.</summary>
    public static void OnTaskCollected(BattlePassTaskSaveData taskData)
    {
        if (!IsBlockAvailable(taskData.TaskType) || ProgressOf(taskData) is not { IsCompleted: true, IsCollected: false } progress)
            return;
        DataFolder.WriteTogether();
        progress.IsCollected = true;
        var isEndless = taskData.TaskType == BattlePassTaskType.Grind;
        if (isEndless)
            TryRegisterTasksBlock(BattlePassTaskType.Grind, EndTime);
        AdjustProgress(taskData.Reward);
        if (isEndless)
            TaskBlockAdded.Raise();
    }

    /// <summary>Brings each quest block to the state that settings and clock ask for, at a season's start and at every launch during one.</summary>
    private static void UpdateTasks()
    {
        foreach (var type in BlockTypes)
        {
            var (block, isWanted) = (FindBlock(type), BattlePassConfig.HasBlock(type));
            if (block is null || !isWanted)
            {
                if (block is not null || isWanted)
                    TryRegisterTasksBlock(type, PassData.StartTime);
            }
            else if (block.EndTime <= Clock.Now)
                UpdateTasksBlock(block);
            else
            {
                block.EndTime = BattlePassConfig.GetBelievedEnd(block);
                RunTimer(block);
            }
        }
        foreach (var block in Blocks)
            block.Tasks.ForEach(RegisterTask);
    }

    private static void UpdateTasksBlock(BattlePassTasksBlockData block)
    {
        TryRegisterTasksBlock(block.TaskType, block.EndTime);
        UpdateShowTasksFlag(true);
        TellNotifications();
    }

    /// <summary>Replaces the quest block of that type by the next one, or only removes it when no other is to follow.</summary>
    /// <param name="startTime">The end of the last block or, for the first one, the start of the season.</param>
    private static void TryRegisterTasksBlock(BattlePassTaskType taskType, DateTime startTime)
    {
        BattlePassTaskSaveData? last = null;
        if (FindBlock(taskType) is { } old)
        {
            last = old.Tasks.LastOrDefault();
            old.Tasks.ForEach(Forget);
            Blocks.Remove(old);
        }
        if (BattlePassConfig.GetTasksBlock(taskType, startTime, last?.Id ?? "", last?.Milestone ?? 0) is { } block)
        {
            Blocks.Insert(Blocks.Count(other => Array.IndexOf(BlockTypes, other.TaskType) < Array.IndexOf(BlockTypes, taskType)), block);
            foreach (var task in block.Tasks)
                TasksData!.Progresses[task.SaveId] = new();
            block.Tasks.ForEach(RegisterTask);
            RunTimer(block);
        }
        else if (TasksTimers.Find(timer => timer.TaskType == taskType) is { } timer)
        {
            timer.StopTimer();
            TasksTimers.Remove(timer);
        }
        Instance.Save();
    }

    private static void RegisterTask(BattlePassTaskSaveData taskData)
    {
        if (!CanBeRegistered(taskData.TaskType) || Tasks.ContainsKey(taskData.SaveId) || ProgressOf(taskData) is not { IsCompleted: false } progress
            || BaseBattlePassTask.Create(taskData, progress.Progress) is not { } task)
            return;
        Tasks[taskData.SaveId] = task;
        task.ProgressUpdated += OnTaskProgressUpdated;
        // No progress is counted before the player has heard of the club.
        if (PassData.StartScreenShown || TutorialController.IsStepCompleted(TutorialId.BattlePass))
            task.Run();
    }

    /// <summary>Removes a quest's progress, its reward if that was not collected, and the object that counts for it.</summary>
    private static void Forget(BattlePassTaskSaveData taskData)
    {
        TasksData!.Progresses.Remove(taskData.SaveId);
        if (Tasks.Remove(taskData.SaveId, out var task))
            Retire(task);
    }

    private static void Retire(BaseBattlePassTask task)
    {
        task.Stop();
        task.ProgressUpdated -= OnTaskProgressUpdated;
    }

    private static void OnTaskProgressUpdated(BaseBattlePassTask task)
    {
        if (TasksData?.Progresses.GetValueOrDefault(task.Id) is not { } progress || FindTask(task.Id) is not { } taskData)
            return;
        var before = progress.Progress;
        progress.Progress = task.Progress;
        if (task.IsCompleted)
        {
            progress.IsCompleted = true;
            Retire(task);
            if (taskData.TaskType == BattlePassTaskType.Daily)
                FindBlock(BattlePassTaskType.Bonus)?.Tasks.ForEach(RegisterTask);
        }
        DataFolder.WriteBehind();
        Instance.Save();
        if (task.IsCompleted)
            TellNotifications();
        TaskDataUpdated.Raise(before, taskData, task);
    }

    private static void OnTaskTimerElapsed(BattlePassTaskType taskType)
    {
        if (FindBlock(taskType) is not { } block)
            return;
        // The wall clock may be behind the timer.
        if (Clock.Now < block.EndTime)
            RunTimer(block);
        else
            UpdateTasksBlock(block);
    }

    private static void RunTimer(BattlePassTasksBlockData block)
    {
        if (TasksTimers.Find(timer => timer.TaskType == block.TaskType) is not { } timer)
        {
            TasksTimers.Add(timer = new());
            timer.TimerElapsed += OnTaskTimerElapsed;
        }
        timer.Init(block.TaskType, block.EndTime == DateTime.MaxValue ? TimeSpan.MaxValue : LocalTime.Until(block.EndTime));
    }

    private static void StopTasks()
    {
        foreach (var task in Tasks.Values)
            Retire(task);
        Tasks.Clear();
        TasksTimers.ForEach(static timer => timer.StopTimer());
    }

    private static BattlePassTaskSaveData? FindTask(string saveId)
    {
        foreach (var block in Blocks)
            foreach (var task in block.Tasks)
                if (task.SaveId == saveId)
                    return task;
        return null;
    }

    private static BattlePassTasksBlockData? FindBlock(BattlePassTaskType type) => Blocks.Find(block => block.TaskType == type);
    private static BattlePassTaskProgressData? ProgressOf(BattlePassTaskSaveData task) => TasksData?.Progresses.GetValueOrDefault(task.SaveId);

    private static IEnumerable<BattlePassTaskSaveData> TasksOf(Predicate<BattlePassTasksBlockData> isMeant, Predicate<BattlePassTaskProgressData> suits) =>
        Blocks.Where(block => isMeant(block)).SelectMany(static block => block.Tasks).Where(task => ProgressOf(task) is { } progress && suits(progress));
}
