using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Remembers what triggers have seen happen to the slots of orders: the slots themselves do not show it later.</summary>
public sealed class TriggerActionsDataManager : SingletonCloudSavableDataManager<TriggerActionsDataManager, ActionTriggersData>
{
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("ActionTriggersDataManager");

    private static ActionTriggersData Record => Instance.Data;

    public static bool IsSlotChargesDepletedTriggerFired(string slotId) => Record.FiredSlotChargesDepletedIds.Contains(slotId);
    public static bool IsSlotOnCdTriggerFired(string slotId) => Record.FiredSlotOnCdIds.Exists(slot => slot.SlotId == slotId);
    public static bool IsSlotTypeOnCdTriggerFired(TaskGenerationSystemConfig.SlotType slotType) => Record.FiredSlotOnCdIds.Exists(slot => slot.SlotType == slotType);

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
