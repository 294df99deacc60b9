using Lumora.Data;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>
/// Creates orders. This class decides when a slot gets an order, what the order asks for, what it pays, and which customer gives it.
/// </summary>
public sealed partial class TaskCreationHelper(TaskGenerationSystemDataManager manager)
{
    private readonly HashSet<string> _reportedFaults = [];

    [Flags]
    public enum TaskCreationOptions { None = 0, IgnoreOnCooldown = 1 }

    public bool CanCreateTask(SlotData slot, TaskCreationOptions options = TaskCreationOptions.None)
    {
        if (slot.Configuration.Type == SlotType.Exit)
            return false;
        if (slot.Configuration.TargetMode == SlotTargetMode.Manual)
            Trace?.Add("Can't automatically create task for Manual slot.\n");
        else if (slot.HasTask)
            Trace?.Add($"Can't create task for slot {slot.Id} because it already has task.\n", DebugLogger.Color.Red);
        else if (slot.OnCooldown && !options.HasFlag(TaskCreationOptions.IgnoreOnCooldown))
            Trace?.Add($"Can't create task for slot {slot.Id} because it is on cooldown.\n");
        else if (HasRoom(slot.Configuration.Type))
            return true;
        Trace?.Report();
        return false;
    }

    /// <summary>Creates a hand-made order from the settings. Null when its id is not configured.</summary>
    internal TaskData? CreateManualTask(SlotData slot, string manualTaskId)
    {
        Trace?.Add("Creating manual task targets...\n");
        if (GetManualTaskConfig(manualTaskId) is not { } manual)
        {
            Trace?.Add($"Wasn't able to find config for manual task with id {manualTaskId}\n", DebugLogger.Color.Red);
            return null;
        }
        if (!CanPayAndAsk(slot))
            return null;

        var results = new List<TargetCreationResult>();
        foreach (var token in manual.TargetTokensConfig)
        {
            results.Add(new(new() { TokenType = token.TokenType, Level = token.TokenLevel }));
            Trace?.Add($"Selected target: {results[^1].Target}\n");
        }
        Trace?.Add("\n");
        return CreateTask(slot.Configuration, results, manualTaskId);
    }

    /// <summary>Gives the slot an order if it may have one now. If not, nothing is saved or counted.</summary>
    internal bool TryFill(SlotData slot)
    {
        if (!CanCreateTask(slot))
            return false;
        if (!CanPayAndAsk(slot) || CreateTargets(slot) is not { } results)
        {
            Trace?.Report();
            return false;
        }
        slot.TaskData = CreateTask(slot.Configuration, results, GenerateId(results));
        Trace?.Add($"For slot {slot.Id} created task.\n{slot.TaskData}\n");
        return true;
    }

    private static string GenerateId(List<TargetCreationResult> results) => string.Join('_', results.Select(static result =>
        $"{(result.TokenEnergyLaneId is "" ? "Custom" : result.TokenEnergyLaneId)}_{result.EnergyLaneLevel}_{result.EnergyLaneRepeatsCount}"));

    /// <summary>Whether the text is the exact name of one of the enum's values, or its number.</summary>
    private static bool Names<T>(string text, out T value) where T : struct, Enum => Enum.TryParse(text, out value) && Enum.IsDefined(value);

    private bool HasRoom(SlotType type)
    {
        if (type == SlotType.Custom)
            return true;
        var (busy, grinding, cap) = (CountBusy(type), CountBusy(SlotType.Grind), TriggerActionsDataManager.GetMaxAmount(type));
        var hasRoom = type switch
        {
            SlotType.Regular or SlotType.Simple or SlotType.Average or SlotType.Difficult => busy < cap,
            SlotType.Story => busy + grinding < cap,
            // Grind slots only fill the time while the story has nothing to ask for.
            SlotType.Grind => busy < cap && manager.GetSlots().TrueForAll(static slot => slot.Configuration.Type != SlotType.Story || slot.OnCooldown),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
        Trace?.Add($"{(hasRoom ? "Can" : "Can't")} create task for {type} slot. {Reason()}", hasRoom ? DebugLogger.Color.Default : DebugLogger.Color.Red);
        return hasRoom;

        string Reason() => type switch
        {
            SlotType.Story => $"Existing story: {busy}; Existing grind: {grinding} Max: {cap}",
            SlotType.Grind when !hasRoom && busy < cap => "There are story slots with tasks not on cooldown.",
            SlotType.Grind => $"Existing grind: {busy}; Max: {cap}",
            _ => $"Existing: {busy}; Max: {cap}\n",
        };
    }

    private int CountBusy(SlotType type) => manager.GetSlots().Count(slot => slot.HasTask && slot.Configuration.Type == type);

    private TaskData CreateTask(SlotConfiguration configuration, List<TargetCreationResult> results, string id)
    {
        var (main, extra) = CreateRewards(configuration.Reward, results);
        return new()
        {
            Id = id,
            Targets = [.. results.Select(static result => result.Target)],
            MainReward = main,
            ExtraReward = extra,
            TaskPerson = CreatePerson(configuration.PersonsPoolId),
            SlotType = configuration.Type,
        };
    }

    /// <summary>
    /// Returns the customer for a new order: the next person in the slot's pool, or the fixed one that its settings name. For a pool without people,
    /// it is the default person.
    /// </summary>
    public TaskPerson CreatePerson(string poolId)
    {
        if (Names(poolId, out TaskPerson person))
            return person;
        if (GetTaskPersonsPool(poolId) is not { Length: > 0 } pool)
            return default;
        person = pool[manager.GetPersonsPoolLevel(poolId)];
        manager.OnPersonsPoolUsed(poolId);
        return person;
    }

    private bool CanPayAndAsk(SlotData slot)
    {
        var (reward, pool) = (slot.Configuration.Reward, slot.Configuration.PersonsPoolId);
        if (Names(reward, out Currency currency) && GetCurrencyCalculationsConfig(currency) is null)
            return Refuse(slot, $"there is no formula for {currency}");
        return Names(pool, out TaskPerson _) || GetTaskPersonsPool(pool) is { Length: > 0 } || Refuse(slot, $"nobody is in the pool \"{pool}\"");
    }

    // Each fault is logged only once, because the slot is tried again with every pass.
    private bool Refuse(SlotData slot, string reason)
    {
        var fault = $"[Orders] The slot {slot.Id} waits: {reason}";
        if (_reportedFaults.Add(fault))
            Log.Error(fault);
        return false;
    }

    /// <summary>
    /// A token that a new order asks for, with the energy value and the energy lane by which it was chosen. For a token of a hand-made order both are
    /// missing.
    /// </summary>
    private readonly record struct TargetCreationResult(TaskTargetData Target, int UsedEnergy = 0, string TokenEnergyLaneId = "", int EnergyLaneLevel = 0, int EnergyLaneRepeatsCount = 0);
}
