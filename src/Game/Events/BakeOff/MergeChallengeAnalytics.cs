/*
 * Turns bake-off events into analytics reports. Each override attaches a handler to an event or to
 * the opening of the popup, and reports with parameters pass a factory, so the currency and step
 * are read when it is invoked and not when subscribing.
 */
using Lumora.Online;

namespace Lumora.Events;

/// <summary>Reports of the bake-off. One popup shows the player's progress and, when all prizes are taken, the result.</summary>
public sealed class MergeChallengeAnalytics : BaseLiveOpsAnalytics
{
    private const string Count = "bucks_count";

    protected override string EventName => "merge_challenge";

    private static int Earned => MergeChallengeDataManager.CollectedCurrencySum;
    private static int Step => MergeChallengeDataManager.CurrentCheckPointIndex;

    protected override void SubscribeIsAvailable() => MergeChallengeDataManager.EventBecameAvailable += TrackIsAvailable;

    protected override void SubscribeStarted() => MergeChallengeProgressPopup.PlayButtonClicked += () => TrackStarted(static () => new() { [Count] = Earned });

    /// <summary>
    /// Number and name come from the same index, so step 3 is reported as "3_merge_challenge".
    /// </summary>
    protected override void SubscribeMilestone() => MergeChallengeDataManager.CheckPointCompleted += () =>
        TrackMilestone(static () => new() { [Count] = Earned, MilestoneNumber = Step, MilestoneName = $"{Step}_merge_challenge" });

    protected override void SubscribeFinished() => Analytics.RegisterPopupOpenCompleteAction<MergeChallengeProgressPopup>(_ =>
    {
        // The popup also opens during play, so the finish is reported only once all checkpoints
        // are collected.
        if (MergeChallengeDataManager.IsAllCheckPointsCollected)
            TrackFinished(static () => new() { [Count] = Earned, MilestonesCount = Step });
        else
            TrackScreenOpen(static () => new() { [Count] = Earned });
    });
}
