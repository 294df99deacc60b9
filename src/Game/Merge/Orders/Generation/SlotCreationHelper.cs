using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>Creates slots, each with its first order if it may have one.</summary>
public sealed class SlotCreationHelper(TaskCreationHelper taskCreation)
{
    /// <summary>
    /// Creates a slot for orders, and its first order if possible. The slot is not yet in the board's list, so it does not count against the limit of
    /// slots.
    /// </summary>
    public SlotData CreateSlot(SlotParams slotParams)
    {
        Trace?.Add($"Creating new slot {slotParams.SlotId}.\n");
        var slot = new SlotData
        {
            Id = slotParams.SlotId,
            CooldownRemovalTime = DateTimeConverter.ToTimestamp(Clock.Now),
            ChargesLeft = slotParams.Charges,
            Configuration = new()
            {
                Type = slotParams.SlotType,
                Reward = slotParams.Reward,
                CooldownSeconds = slotParams.Cooldown * TimeSpan.SecondsPerMinute,
                TargetMode = slotParams.Mode,
                TokenEnergyLanes = [.. slotParams.TokenEnergyLanes],
                PersonsPoolId = slotParams.PersonsPoolId,
                Charges = slotParams.Charges,
                TargetLevel = slotParams.TargetLevel,
            },
        };
        Trace?.Add($"Slot created.\n{slot}\n");
        taskCreation.TryFill(slot);
        return slot;
    }
}
