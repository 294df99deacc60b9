using Lumora.Merge;

namespace Lumora.Data;

/// <summary>A condition that is met when an order slot, on any board, has begun to cool down. It stays met, because that is saved.</summary>
public sealed class SlotOnCdTriggerData : BaseTriggerData
{
    /// <summary>The name of a type of order slots, or otherwise the id of a single slot.</summary>
    public string SlotData = "";
}

public sealed class SlotOnCdTrigger : BaseGenericFeatureTrigger<SlotOnCdTriggerData>
{
    public SlotOnCdTrigger(SlotOnCdTriggerData data) : base(data)
    {
        if (!UnlockIf(SlotType is { } type ? TriggerActionsDataManager.IsSlotTypeOnCdTriggerFired(type) : TriggerActionsDataManager.IsSlotOnCdTriggerFired(data.SlotData)))
            TaskGenerationSystemDataManager.SlotOnCdStatic += OnSlotOnCd;
    }

    private TaskGenerationSystemConfig.SlotType? SlotType => Enum.TryParse(Data.SlotData, out TaskGenerationSystemConfig.SlotType type) ? type : null;

    public override void Unsubscribe() => TaskGenerationSystemDataManager.SlotOnCdStatic -= OnSlotOnCd;

    private void OnSlotOnCd(string slotId, TaskGenerationSystemDataManager.SlotData slot)
    {
        if (SlotType is { } type ? slot.Configuration.Type != type : slotId != Data.SlotData)
            return;
        TriggerActionsDataManager.OnSlotCdTriggerFired(slotId, slot.Configuration.Type);
        UnlockIf(true);
    }
}
