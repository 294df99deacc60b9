using Lumora.Merge;

namespace Lumora.Data;

/// <summary>A condition that is met when this order slot, on any board, has used its last charge. It stays met, because that is saved.</summary>
public sealed class SlotChargesDepletedTriggerData : BaseTriggerData
{
    public string SlotId = "";
}

public sealed class SlotChargesDepletedTrigger : BaseGenericFeatureTrigger<SlotChargesDepletedTriggerData>
{
    public SlotChargesDepletedTrigger(SlotChargesDepletedTriggerData data) : base(data)
    {
        if (!UnlockIf(TriggerActionsDataManager.IsSlotChargesDepletedTriggerFired(data.SlotId)))
            TaskGenerationSystemDataManager.SlotChargesDepletedStatic += OnSlotChargesDepleted;
    }

    public override void Unsubscribe() => TaskGenerationSystemDataManager.SlotChargesDepletedStatic -= OnSlotChargesDepleted;

    private void OnSlotChargesDepleted(string slotId, TaskGenerationSystemDataManager.SlotData slot)
    {
        if (slotId != Data.SlotId)
            return;
        TriggerActionsDataManager.OnSlotChargesDepletedTriggerFired(slotId);
        UnlockIf(true);
    }
}
