using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Runs the entries of <see cref="TaskSlotsTriggersConfig"/>, which create and change order slots. It also saves which slots have used their
/// last charge or begun to cool down, since the slots themselves do not show that later.</summary>
public sealed partial class TriggerActionsDataManager : SingletonCloudSavableDataManager<TriggerActionsDataManager, ActionTriggersData>
{
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("ActionTriggersDataManager");

    private static ActionTriggersData Record => Instance.Data;

    /// <summary>Whether the one-time entry with this id has run.</summary>
    public static bool HasFired(string id) => Record.FiredIds.Contains(id);
    public static bool IsSlotChargesDepletedTriggerFired(string slotId) => Record.FiredSlotChargesDepletedIds.Contains(slotId);
    public static bool IsSlotOnCdTriggerFired(string slotId) => Record.FiredSlotOnCdIds.Exists(slot => slot.SlotId == slotId);
    public static bool IsSlotTypeOnCdTriggerFired(TaskGenerationSystemConfig.SlotType slotType) => Record.FiredSlotOnCdIds.Exists(slot => slot.SlotType == slotType);

    /// <summary>Returns how many slots of a type may hold an order at the same time, on any board.</summary>
    public static int GetMaxAmount(TaskGenerationSystemConfig.SlotType slotType) =>
        Record.OverridenMaxAmounts.TryGetValue(slotType, out var amount) ? amount : TaskGenerationSystemConfig.GetMaxSlotsAmount(slotType);

    public static void OnChangeSlotsQuantityFired(TaskGenerationSystemConfig.SlotType slotType, int value)
    {
        Record.OverridenMaxAmounts[slotType] = value;
        Instance.Save();
    }

    public static void DisableTrigger(string id)
    {
        if (Record.DisabledTriggers.Contains(id))
            return;
        Record.DisabledTriggers.Add(id);
        Instance.Save();
    }

    public static void OnSlotChargesDepletedTriggerFired(string slotId)
    {
        Record.FiredSlotChargesDepletedIds.Add(slotId);
        Instance.Save();
    }

    public static void OnSlotCdTriggerFired(string slotId, TaskGenerationSystemConfig.SlotType slotType)
    {
        Record.FiredSlotOnCdIds.Add(new() { SlotId = slotId, SlotType = slotType });
        Instance.Save();
    }
}
