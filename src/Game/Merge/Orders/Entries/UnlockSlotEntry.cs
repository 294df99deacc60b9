using Lumora.Data;
using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

/// <summary>While there is little to do, a video brings the order that would come next.</summary>
public sealed class UnlockSlotEntry : StripEntry<UnlockSlotListElement>
{
    /// <summary>A shorter wait is not worth a video.</summary>
    private static readonly TimeSpan LeastUnlockTime = TimeSpan.FromMinutes(1);

    private TaskGenerationSystemDataManager Generator => Game.TaskGenerationSystem.DataManager;

    protected override bool IsOn(MergeSettings settings) => true;
    protected override void Start() { }

    protected internal override void OnOrdersChanged(bool onInit)
    {
        if (!FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.UnlockTasksSlotsRewarded))
            return;
        var orders = Orders.TaskList.TaskListElements.Count(static card => card is { Data.SlotType: not SlotType.Custom, IsLeaving: false });
        if (orders > ConstantsConfig.TaskSlotRewardTaskAmount || Generator.GetSlotsOnCooldownAndAllowedToReduce() is not { Count: > 0 } slots)
        {
            Leave();
            return;
        }
        var left = slots.Min(static slot => slot.CooldownLeft);
        if (View != null)
        {
            View.UpdateTime((float)left.TotalSeconds);
        }
        else if (left >= LeastUnlockTime)
        {
            var card = MergePool.Get<UnlockSlotListElement>(UnlockSlotListElement.PoolKey)!;
            card.Init((float)left.TotalSeconds, () => Unlock().Forget());
            Come(card);
            card.Show(withAnimation: !onInit, callback: null);
        }
    }

    private void Leave()
    {
        if (View is not { } card)
            return;
        Forget();
        Orders.DismissCard(card).Forget();
    }

    // The video is paid for also when the page has closed behind it.
    private async Task Unlock()
    {
        if (!await AdsManager.ShowRewardWithMessage(UnlockSlotListElement.Video, anchor: null))
            return;
        var slots = Generator.GetSlotsOnCooldownAndAllowedToReduce() is { Count: > 0 } useful ? useful : Generator.GetSlotsOnCooldown();
        if (slots.Count > 0)
            Generator.ReduceSlotCooldown(slots, (int)Math.Ceiling(slots.Min(static slot => slot.CooldownLeft).TotalSeconds), ReduceTimeSlotSelection.Lowest);
        Orders.TellOrdersChanged(onInit: false);
    }
}
