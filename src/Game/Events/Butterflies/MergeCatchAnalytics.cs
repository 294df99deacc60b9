/*
 * Turns signals from the butterfly event into analytics reports. Each Subscribe method ties one
 * kind of report to an event of the managers or to the opening of a popup. The parameters are
 * built in callbacks that read the saved count, which already includes the latest catch when
 * ButterflyCollected is raised.
 */
using Lumora.Online;

namespace Lumora.Events;

/// <summary>Reports of the butterfly event. Its milestones are the first butterfly and each prize on the trophy road.</summary>
public sealed class MergeCatchAnalytics : BaseLiveOpsAnalytics
{
    private const string Count = "butterflies_count";

    protected override string EventName => "butterfly";

    private static int Caught => MergeCatchEventDataManager.CollectedButterflies;

    protected override void SubscribeIsAvailable() => MergeCatchEventManager.EventBecameAvailable += TrackIsAvailable;

    protected override void SubscribeStarted() => MergeCatchEventTrophyRoadPopup.PlayButtonClicked += OnStarted;

    protected override void SubscribeScreenOpen() =>
        Analytics.RegisterPopupOpenCompleteAction<MergeCatchEventTrophyRoadPopup>(_ => TrackScreenOpen(static () => new() { [Count] = Caught }));

    protected override void SubscribeMilestone()
    {
        MergeCatchEventDataManager.ButterflyCollected += OnButterflyCollected;
        MergeCatchEventDataManager.TrophyRoadRewardCollected += OnTrophyRoadRewardCollected;
    }

    /// <summary>
    /// The total is the summed worth of butterflies, not their number. The place is counted from 0,
    /// so the first is reported as 1.
    /// </summary>
    protected override void SubscribeFinished() => Analytics.RegisterPopupOpenCompleteAction<MergeCatchEventSeasonEndPopup>(_ => TrackFinished(static () => new()
    {
        [Count] = Caught,
        ["all_butterflies_count"] = MergeCatchEventDataManager.TotalFieldScore,
        MilestonesCount = MergeCatchEventManager.GetCurrentTrophyRoadLevel(),
        ["place"] = MergeCatchEventManager.GetPlayerLeaderboardPlace() + 1,
    }));

    private void OnStarted() => TrackStarted(static () => new() { [Count] = Caught });

    /// <summary>
    /// One catch can count for several: going from 0 to 2 still reports milestone 0, with a count
    /// of 2.
    /// </summary>
    private void OnButterflyCollected(int before, int after)
    {
        if (before <= 0)
            TrackMilestone(static () => new() { [Count] = Caught, MilestoneNumber = 0, MilestoneName = "0_butterflies" });
    }

    private void OnTrophyRoadRewardCollected(int level) => TrackMilestone(() =>
    {
        // Levels start at 0, so level 0 becomes milestone 1, and 0 stays free for the first
        // butterfly. The name uses the level's own threshold, not the running total: after
        // thresholds 10 and 20, level 1 is "20_butterflies".
        var step = new LiveOpsEventParams { [Count] = Caught, MilestoneNumber = level + 1 };
        // The settings may no longer have this level.
        if (MergeCatchEventManager.CurrentConfig?.GetTrophyRoadLevelConfig(level) is { } config)
            step.MilestoneName = $"{config.CurrencyThreshold}_butterflies";
        return step;
    });
}
