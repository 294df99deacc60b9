using Lumora.Merge;
using ProtoBuf;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Data;

[ProtoContract]
public sealed class TasksLifetimeData
{
    /// <summary>All known orders, the oldest first. Orders that were never delivered stay until an event with a second board begins or
    /// ends.</summary>
    [ProtoMember(1)] public List<TaskLifetimeData> TasksData = [];
}

[ProtoContract]
public sealed class TaskLifetimeData
{
    [ProtoMember(1)] public string? TaskId;
    /// <summary>The number of other orders that were delivered while this one waited.</summary>
    [ProtoMember(2)] public int Lifetime;
    /// <summary>How often energy was spent while the order waited.</summary>
    [ProtoMember(3)] public int LifetimeEnergy;
}

/// <summary>Measures how long each order has waited on the strip, in other deliveries and in spendings of energy.</summary>
public sealed class TasksLifetimeDataManager : SingletonCloudSavableDataManager<TasksLifetimeDataManager, TasksLifetimeData>
{
    private Dictionary<string, TaskLifetimeData> _byId = [];
    private List<TaskLifetimeData>? _indexed;
    private TaskGenerationSystemDataManager? _watched;

    private static IEnumerable<TaskLifetimeData> Current => TaskDataManager.GetTasks().Select(static task => task.Id).Distinct().Select(Find).OfType<TaskLifetimeData>();
    /// <summary>The orders of the board on show, or of the one that was shown last.</summary>
    private static TaskGenerationSystemDataManager TaskDataManager => GameService.CurrentGameContainer.TaskGenerationSystem.DataManager;

    private Dictionary<string, TaskLifetimeData> ById
    {
        get
        {
            if (_indexed == Data.TasksData)
                return _byId;
            _indexed = Data.TasksData;
            return _byId = _indexed.DistinctBy(static data => data.TaskId).ToDictionary(static data => data.TaskId ?? "");
        }
    }

    public static void Init()
    {
        Instance.WatchBoard();
        GameService.NewCurrentContainerSet += Instance.WatchBoard;
        EnergyController.EnergySpentStatic += OnEnergySpent;
    }

    public static int GetLifeTime(TaskData task) => Find(task.Id)?.Lifetime ?? 0;
    public static int GetLifeTimeEnergy(TaskData task) => Find(task.Id)?.LifetimeEnergy ?? 0;
    public static List<TaskLifetimeData> GetCurrentDatas() => [.. Current];

    public static void RemoveTaskData(TaskData task)
    {
        if (!Instance.ById.Remove(task.Id))
            return;
        Instance.Data.TasksData.RemoveAll(data => data.TaskId == task.Id);
        Instance.Save();
    }

    /// <summary>Forgets all orders but those on the main board. Each event with a second board brings the same orders again, and they must begin at
    /// 0.</summary>
    public static void KeepMainBoard()
    {
        var standing = GameService.MainGameContainer.TaskGenerationSystem.DataManager.GetTasks().Select(static task => task.Id).ToHashSet();
        if (Instance.Data.TasksData.RemoveAll(data => !standing.Contains(data.TaskId ?? "")) == 0)
            return;
        Instance._indexed = null;
        Instance.Save();
    }

    /// <summary>Counts a delivery for all other orders on the strip. It is called before new orders come, because those begin at 0.</summary>
    public static void OnTaskCompleted(TaskData task)
    {
        foreach (var data in Current)
            if (data.TaskId != task.Id)
                data.Lifetime++;
        Instance.Save();
    }

    private static TaskLifetimeData? Find(string id) => Instance.ById.GetValueOrDefault(id);

    private static void OnEnergySpent()
    {
        foreach (var data in Current)
            data.LifetimeEnergy++;
        Instance.Save();
    }

    private void WatchBoard()
    {
        if (_watched == TaskDataManager)
            return;
        if (_watched is not null)
            _watched.TaskCreated -= OnTaskCreated;
        _watched = TaskDataManager;
        _watched.TaskCreated += OnTaskCreated;
        NoteNew();
    }

    private void OnTaskCreated(string slotId, SlotData slot) => NoteNew();

    private void NoteNew()
    {
        var known = Data.TasksData.Count;
        foreach (var task in TaskDataManager.GetTasks())
        {
            var data = new TaskLifetimeData { TaskId = task.Id };
            if (ById.TryAdd(task.Id, data))
                Data.TasksData.Add(data);
        }
        if (Data.TasksData.Count > known)
            Save();
    }
}
