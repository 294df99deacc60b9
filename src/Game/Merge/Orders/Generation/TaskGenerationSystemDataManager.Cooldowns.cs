using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

// The cooldowns of slots. Only the saved time decides whether a slot cools down, and its timer merely wakes the generator up.
public sealed partial class TaskGenerationSystemDataManager
{
    public List<SlotData> GetSlotsOnCooldown() => Data.Slots.FindAll(static slot => slot.OnCooldown);

    /// <summary>Returns the slots that are waiting for their next order and would get one if the wait ended now.</summary>
    public List<SlotData> GetSlotsOnCooldownAndAllowedToReduce() =>
        Data.Slots.FindAll(slot => slot.OnCooldown && TaskCreationHelper.CanCreateTask(slot, TaskCreationHelper.TaskCreationOptions.IgnoreOnCooldown));

    public void ReduceSlotCooldown(SlotType type, int seconds, ReduceTimeSlotSelection selection)
    {
        var now = NowStamp;
        if (Data.Slots.FindAll(slot => slot.Configuration.Type == type && slot.CooldownRemovalTime >= now) is { Count: > 0 } slots)
            ReduceSlotCooldown(slots, seconds, selection);
    }

    public void ReduceSlotCooldown(string slotId, int seconds, ReduceTimeSlotSelection selection)
    {
        if (GetSlot(slotId) is { OnCooldown: true } slot)
            ReduceSlotCooldown([slot], seconds, selection);
    }

    public void ReduceSlotCooldown(IReadOnlyList<SlotData> slots, int seconds, ReduceTimeSlotSelection selection)
    {
        var chosen = selection switch
        {
            ReduceTimeSlotSelection.Lowest => slots.OrderBy(static slot => slot.CooldownRemovalTime).Take(1),
            ReduceTimeSlotSelection.Highest => slots.OrderByDescending(static slot => slot.CooldownRemovalTime).Take(1),
            ReduceTimeSlotSelection.All => slots,
            _ => throw new ArgumentOutOfRangeException(nameof(selection), selection, null),
        };
        foreach (var slot in chosen)
        {
            DropTimer(slot);
            slot.CooldownRemovalTime -= seconds * TimeSpan.MillisecondsPerSecond;
            Trace?.Add($"Slot {slot.Id} cooldown reduced.");
        }
        TryCreateTasks();
        Save();
        Trace?.Report();
    }

    internal override void Retire()
    {
        base.Retire();
        Data.Slots.ForEach(DropTimer);
    }

    private static long FullCooldownEnd(SlotData slot) => NowStamp + slot.Configuration.CooldownSeconds * TimeSpan.MillisecondsPerSecond;

    private static void DropTimer(SlotData slot)
    {
        slot.Timer?.StopTimer();
        slot.Timer = null;
    }

    private void StartCooldown(SlotData slot)
    {
        if (slot.Configuration.HasFiniteCharges)
            slot.ChargesLeft--;
        DropTimer(slot);
        slot.CooldownRemovalTime = FullCooldownEnd(slot);
        WatchCooldown(slot);
        SlotOnCd.Raise(slot.Id, slot);
        SlotOnCdStatic.Raise(slot.Id, slot);
    }

    /// <summary>
    /// Starts the timer of a slot that waits for its next order, if it does not run yet. True when the saved end of the wait had to be corrected.
    /// </summary>
    private bool WatchCooldown(SlotData slot)
    {
        // A clock that was set back, or another time zone, must not cost more than one cooldown.
        var isTooFar = slot.CooldownRemovalTime > FullCooldownEnd(slot);
        if (isTooFar)
        {
            DropTimer(slot);
            slot.CooldownRemovalTime = FullCooldownEnd(slot);
        }
        if (slot.Timer is not null || !slot.OnCooldown || IsRetired)
            return isTooFar;

        slot.Timer = new();
        slot.Timer.StartTimer(slot.CooldownLeft);
        slot.Timer.Elapsed += () => OnSlotTimerElapsed(slot);
        slot.Timer.Tick += _ =>
        {
            if (slot.CooldownRemovalTime > FullCooldownEnd(slot))
                TryCreateTasks();
        };
        return isTooFar;
    }

    // If the timer was early, this call starts another one for the rest.
    private void OnSlotTimerElapsed(SlotData slot)
    {
        slot.Timer = null;
        TryCreateTasks();
    }
}
