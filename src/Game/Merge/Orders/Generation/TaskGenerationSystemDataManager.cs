using Lumora.Data;
using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

/// <summary>
/// The saved slots of one board and the orders in them. Handlers of its events may add and remove slots while an operation is running.
/// </summary>
public sealed partial class TaskGenerationSystemDataManager : BoardDataManager<TaskGenerationSystemDataManager.TaskGenerationSystemData>
{
    internal const string FileSuffix = "_task-generation-system-v4";

    private int _refreshHolds;
    private bool _isRefreshDue;

    public TaskGenerationSystemDataManager(string containerId) : base(containerId, FileSuffix)
    {
        TaskCreationHelper = new(this);
        SlotCreationHelper = new(TaskCreationHelper);
        Trace?.Report($"Created new DataManager for container {containerId}");
    }

    public static event Action<string, SlotData>? SlotChargesDepletedStatic;
    public static event Action<string, SlotData>? SlotOnCdStatic;

    public event Action<string, SlotData>? SlotCreated;
    /// <summary>Raised when a slot for orders has been removed. Not raised for a slot that ends with its last order.</summary>
    public event Action<string, SlotData>? SlotRemoved;
    public event Action<string, SlotData>? SlotChargesDepleted;
    public event Action<string, SlotData>? SlotOnCd;
    /// <summary>
    /// Raised when a slot has got an order. It is also raised after every <see cref="SlotCreated"/>, even if the new slot has no order yet.
    /// </summary>
    public event Action<string, SlotData>? TaskCreated;
    public event Action<TaskData>? TaskCompleted;
    public event Action? Migrated;
    /// <summary>
    /// Raised when orders have been added or removed, so that the order strip is updated. Not raised by the creation of a slot, after which the
    /// caller updates the strip.
    /// </summary>
    public event Action? RefreshRequested;

    public SlotCreationHelper SlotCreationHelper { get; }
    public TaskCreationHelper TaskCreationHelper { get; }

    public List<SlotData> GetSlots() => Data.Slots;
    public SlotData? GetSlot(string slotId) => Data.Slots.Find(slot => slot.Id == slotId);
    public SlotData? GetSlot(TaskData task) => Data.Slots.Find(slot => slot.HasTask && slot.TaskData == task);
    public SlotData? GetGoAwaySlot() => Data.Slots.FindLast(static slot => slot.Configuration.Type == SlotType.Exit);
    public List<TaskData> GetTasks() => [.. Data.Slots.Select(static slot => slot.TaskData).OfType<TaskData>()];
    public IEnumerable<TaskTargetData> GetTargets() => GetTasks().SelectMany(static task => task.Targets);
    public bool IsTaskExistsFor(TokenType type) => GetTargets().Any(target => target.TokenType == type);
    public int GetCompletedTasksCount(SlotType type) => Data.CompletedTasksCount.GetValueOrDefault(type);
    public int GetCompletedTasksCountOverall() => Data.CompletedTasksCount.Values.Sum();

    /// <summary>
    /// Returns the wanted tokens that the board lacks. If several orders want the same token and the board has one, all of them count as supplied.
    /// </summary>
    public List<TaskTargetData> GetUncompletedTaskItems() => [.. GetTargets().Where(target => !IsTaskItemsCompleted(target))];

    public bool IsTaskItemsCompleted(params IEnumerable<TaskTargetData> targets)
    {
        var open = targets.Where(static target => !target.IsForceCompleted).ToList();
        return open.FindCompletedItems().Count == open.Count;
    }

    public void InitOnStartup()
    {
        // The game was killed after these orders had been paid and before the next ones came.
        foreach (var paid in GetTasks().Where(static task => task.IsPaid))
            CompleteTask(paid);
        TryCreateTasks();
    }

    /// <summary>Gives an order to every slot that may have one, from the first to the last. Each order takes those before it into account.</summary>
    public void TryCreateTasks()
    {
        if (IsRetired)
            return;
        var (isCorrected, isMade) = (false, false);
        foreach (var slot in Data.Slots)
            isCorrected |= WatchCooldown(slot);
        foreach (var slot in Data.Slots.ToArray())
        {
            if (slot.HasTask || !Data.Slots.Contains(slot) || !TaskCreationHelper.TryFill(slot))
                continue;
            isMade = true;
            Trace?.Report();
            TaskCreated.Raise(slot.Id, slot);
        }
        if (isMade)
            RequestRefresh();
        if (isMade || isCorrected)
            Save();
    }

    public void CreateSlot(SlotParams slotParams)
    {
        if (slotParams.SlotType == SlotType.Grind && !EnableGrindSlotLogic)
            return;
        var slot = SlotCreationHelper.CreateSlot(slotParams);
        Data.Slots.Add(slot);
        Trace?.Report();
        Save();
        SlotCreated.Raise(slot.Id, slot);
        TaskCreated.Raise(slot.Id, slot);
    }

    /// <summary>Removes a slot for orders. A slot that had to wait because of it gets its order only when orders are next created.</summary>
    public void RemoveSlot(string slotId)
    {
        if (GetSlot(slotId) is not { } slot)
        {
            Trace?.Report($"Attempt to remove non existing slot {slotId}!", DebugLogger.Color.Yellow);
            return;
        }
        Data.Slots.Remove(slot);
        Save();
        Trace?.Report($"Slot removed.\n{slot}");
        SlotRemoved.Raise(slotId, slot);
        RequestRefresh();
    }

    public void DestroyAllSlots()
    {
        var former = Data.Slots.ToArray();
        Data.Slots.Clear();
        foreach (var slot in former)
            SlotRemoved.Raise(slot.Id, slot);
        Save();
        Trace?.Report("All slots removed.");
        RequestRefresh();
    }

    /// <summary>
    /// Marks an order as paid, in the same write to disk as the payment. It stays on the order strip until <see cref="CompleteTask"/>.
    /// </summary>
    public void NotePaid(TaskData task)
    {
        task.IsPaid = true;
        Save();
    }

    /// <summary>
    /// Removes a completed order from its slot, and creates the orders that are possible now. Taking the tokens and paying is up to the caller.
    /// </summary>
    public void CompleteTask(TaskData task)
    {
        // The order is written together with the slots and gifts that follow from it.
        DataFolder.WriteBehind();
        if (GetSlot(task) is { } slot)
        {
            slot.TaskData = null;
            if (slot.Configuration.HasFiniteCharges && slot.ChargesLeft == 1)
                Deplete(slot);
            else
                StartCooldown(slot);
            Data.CompletedTasksCount[slot.Configuration.Type] = GetCompletedTasksCount(slot.Configuration.Type) + 1;
        }
        Save();
        AnalyticsDataManager.OnTaskCompleted(task, ContainerId);
        TryCreateTasks();
        TaskCompleted.Raise(task);
    }

    /// <summary>Replaces the slot's present order by a hand-made one from the settings, even while the slot waits for its next order.</summary>
    public void SetManualTask(string slotId, string manualTaskId)
    {
        if (GetSlot(slotId) is not { } slot)
        {
            Trace?.Report($"Wasn't able to find slot with id {slotId} for manual task with id {manualTaskId}");
            return;
        }
        if (TaskCreationHelper.CreateManualTask(slot, manualTaskId) is not { } task)
        {
            Trace?.Report();
            return;
        }
        slot.TaskData = task;
        Save();
        TaskCreated.Raise(slotId, slot);
        RequestRefresh();
        Trace?.Report();
        Trace?.Report($"Task was manually set to slot {slotId}.\n{slot}");
    }

    public void UpdateTaskTarget(TaskData task, TaskTargetData target, int index)
    {
        if (index < 0 || index >= task.Targets.Count)
        {
            Log.Warning($"Argument out of range trying to update task target data with index {index}, total {task.Targets.Count}");
            return;
        }
        task.Targets[index] = target;
        Save();
    }

    public void RequestRefresh()
    {
        _isRefreshDue = _refreshHolds > 0;
        if (!_isRefreshDue)
            RefreshRequested.Raise();
    }

    /// <summary>Runs an action that makes several changes, and then updates the order strip once for all of them.</summary>
    public void RefreshOnceAfter(Action changes)
    {
        _refreshHolds++;
        try
        {
            changes();
        }
        finally
        {
            _refreshHolds--;
        }
        if (_isRefreshDue)
            RequestRefresh();
    }

    /// <summary>
    /// Puts the player's former orders back into slots that a new version of the game has created anew. An order for a token that no longer exists is
    /// dropped.
    /// </summary>
    /// <param name="orders">The former orders by the ids of their slots.</param>
    public void KeepOrders(IReadOnlyDictionary<string, TaskData?> orders)
    {
        var replaced = Data.Slots.FindAll(slot => orders.GetValueOrDefault(slot.Id) is { } order && order != slot.TaskData
            && order.Targets.TrueForAll(static target => TokensConfig.GetConfig(target.TokenType, target.Level) is not null));
        if (replaced.Count == 0)
            return;
        foreach (var slot in replaced)
            slot.TaskData = orders[slot.Id];
        Save();
        RequestRefresh();
    }

    /// <param name="resetData">Whether trigger actions have been taken back. Their slots have been removed and created anew by now.</param>
    public void Migrate(bool resetData)
    {
        if (resetData)
        {
            Data.TokenLevels.RemoveAll(static step => step.TokenType == TokenType.Empty);
            if (Data.TokenLevels.Count == 0)
                foreach (var level in GameService.MainGameContainer.MergeDataManager.ViewedTokens[TokenType.BodyCare])
                    Data.TokenLevels.Add(new() { TokenType = TokenType.BodyCare, TokenLevel = level });
            if (Data.TokensInRotation.Count == 0)
                Data.TokensInRotation.Add(TokenType.BodyCare);
            Save();
        }
        Migrated.Raise();
    }

    private void Deplete(SlotData slot)
    {
        Data.Slots.Remove(slot);
        SlotChargesDepleted.Raise(slot.Id, slot);
        SlotChargesDepletedStatic.Raise(slot.Id, slot);
    }
}
