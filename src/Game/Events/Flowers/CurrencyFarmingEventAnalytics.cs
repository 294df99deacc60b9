/*
 * Connects the event's signals and popups to the reports of the base class. The parameters are
 * passed as functions, so the counts are read when a report is built and not when the handlers are
 * attached.
 */
using Lumora.Online;

namespace Lumora.Events;

/// <summary>Reports of the flower event.</summary>
public sealed class CurrencyFarmingEventAnalytics : BaseLiveOpsAnalytics
{
    private const string Count = "currency_count";

    protected override string EventName => CurrencyFarmingEventDataManager.EventId.ToLowerInvariant();

    /// <summary>
    /// The sum for the whole run, which paying a step does not lower: with 30 collected and a step
    /// of 20 paid, it still gives 30.
    /// </summary>
    private static int Collected => CurrencyFarmingEventDataManager.CurrentCurrencySum;
    private static int Step => CurrencyFarmingEventDataManager.CurrentCheckpointIndex;

    protected override void SubscribeIsAvailable() => CurrencyFarmingEventDataManager.EventBecameAvailable += TrackIsAvailable;
    protected override void SubscribeStarted() => CurrencyFarmingEventStartPopup.BeginClicked += () => TrackStarted(static () => new() { [Count] = Collected });

    protected override void SubscribeScreenOpen()
    {
        Analytics.RegisterPopupOpenCompleteAction<CurrencyFarmingEventStartPopup>(_ => TrackScreenOpen(static () => new() { [Count] = Collected }));
        Analytics.RegisterPopupOpenCompleteAction<CurrencyFarmingEventInfoPopup>(_ => TrackScreenOpen(static () => new() { [Count] = Collected }));
    }

    /// <summary>
    /// The signal comes after the index has gone up, so Step is the completed step's number, 1 for
    /// the first.
    /// </summary>
    protected override void SubscribeMilestone() => CurrencyFarmingEventDataManager.CheckPointCompleted += () =>
        TrackMilestone(() => new() { [Count] = Collected, MilestoneNumber = Step, MilestoneName = $"{Step}_{EventName}" });

    protected override void SubscribeFinished() => Analytics.RegisterPopupOpenCompleteAction<CurrencyFarmingEventFinishedPopup>(_ =>
        TrackFinished(static () => new() { [Count] = Collected, MilestonesCount = Step }));
}
