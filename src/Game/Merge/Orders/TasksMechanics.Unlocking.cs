/*
 * Keeps a single card on the order strip that offers to end the shortest slot cooldown in return
 * for a video. Each check counts the orders, asks the generator for reducible cooldowns, and then
 * adds, updates or removes the card. The card's callback plays the video, shortens the cooldown
 * through the generator and checks again.
 */
using Lumora.Data;
using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

// While there is little to do, a video brings the order that would come next.
public sealed partial class TasksMechanics
{
    /// <summary>A shorter wait is not worth a video.</summary>
    private static readonly TimeSpan LeastUnlockTime = TimeSpan.FromMinutes(1);

    /// <summary>Forgotten when it starts to leave.</summary>
    private UnlockSlotListElement? _unlockSlotElement;

    private void CheckIfTasksUnlockElementRequired(bool onInit)
    {
        if (!FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.UnlockTasksSlotsRewarded))
            return;
        var orders = TaskList.TaskListElements.Count(card => card.Data.SlotType != SlotType.Custom && !_removingTasks.Contains(card));
        // The card still stands at exactly the limit: with a limit of 2, a third order removes it.
        // Null and an empty list of slots both remove it too.
        if (orders > ConstantsConfig.TaskSlotRewardTaskAmount || Generator.GetSlotsOnCooldownAndAllowedToReduce() is not { Count: > 0 } slots)
        {
            RemoveUnlockSlot();
            return;
        }
        // The one-minute minimum applies only to a new card. With 50 seconds left, a standing card
        // goes on counting, but none is added.
        var left = slots.Min(static slot => slot.CooldownLeft);
        if (_unlockSlotElement != null)
            _unlockSlotElement.UpdateTime((float)left.TotalSeconds);
        else if (left >= LeastUnlockTime)
            AddUnlockSlot((float)left.TotalSeconds, onInit);
    }

    private void AddUnlockSlot(float timeLeft, bool onInit)
    {
        _unlockSlotElement = MergePool.Get<UnlockSlotListElement>(UnlockSlotListElement.PoolKey)!;
        _unlockSlotElement.Init(timeLeft, () => UnlockSlots().Forget());
        TaskList.Add(_unlockSlotElement, withAnimation: !onInit, update: false);
    }

    private void RemoveUnlockSlot()
    {
        if (_unlockSlotElement is not { } card)
            return;
        // Cleared before the card has left, so that a second call does not dismiss it again.
        _unlockSlotElement = null;
        DismissCard(card).Forget();
    }

    // The video is paid for also when the page has closed behind it.
    private async Task UnlockSlots()
    {
        if (!await AdsManager.ShowRewardWithMessage(UnlockSlotListElement.Video, anchor: null))
            return;
        // The cooldowns are read again because time has passed during the video. If none counts as
        // reducible any more, any slot still cooling down is taken, so that the video is not
        // wasted.
        var slots = Generator.GetSlotsOnCooldownAndAllowedToReduce() is { Count: > 0 } useful ? useful : Generator.GetSlotsOnCooldown();
        // Rounded up to cover the whole of the shortest wait: 90.2 seconds become 91, while 90
        // would leave a remainder.
        if (slots.Count > 0)
            Generator.ReduceSlotCooldown(slots, (int)Math.Ceiling(slots.Min(static slot => slot.CooldownLeft).TotalSeconds), ReduceTimeSlotSelection.Lowest);
        if (_isFilled)
            CheckIfTasksUnlockElementRequired(onInit: false);
    }
}
