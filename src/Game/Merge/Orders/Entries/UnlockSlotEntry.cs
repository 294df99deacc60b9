using Lumora.Data;
using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

/// <summary>Manages the order strip's card that brings the next order at once for a video. The card appears while there are few orders.</summary>
public sealed class UnlockSlotEntry : StripEntry<UnlockSlotListElement>
{
    /// <summary>The shortest remaining wait for the next order at which the video is still offered.</summary>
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

    // The player gets the order for the video even when the page has closed meanwhile.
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
