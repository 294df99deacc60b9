using Lumora.Online;

namespace Lumora.Events;

/// <summary>Reports of the event with its own board. Its milestones are levels.</summary>
public sealed class AdditionalGridAnalytics : BaseLiveOpsAnalytics
{
    protected override string EventName => AdditionalGridEventDataManager.EventId.ToLowerInvariant();

    private static int CompletedLevels => AdditionalGridEventDataManager.CurrentLevel - 1;

    protected override void SubscribeIsAvailable() => AdditionalGridEventDataManager.EventBecameAvailable += TrackIsAvailable;

    protected override void SubscribeStarted()
    {
        AdditionalGridEventStartPopup.PlayButtonClicked += () => TrackStarted(null);
        AdditionalGridEventInfoPopup.PlayButtonClicked += () => TrackStarted(null);
    }

    protected override void SubscribeScreenOpen()
    {
        Analytics.RegisterPopupOpenCompleteAction<AdditionalGridEventStartPopup>(_ => TrackScreenOpen(null));
        Analytics.RegisterPopupOpenCompleteAction<AdditionalGridEventInfoPopup>(_ => TrackScreenOpen(null));
    }

    // The number comes with the event, because another level may have been reached while the player looked at the prizes of this one.
    protected override void SubscribeMilestone() =>
        AdditionalGridEventDataManager.NewLevelAchieved += level => TrackMilestone(() => new() { MilestoneNumber = level - 1 });

    protected override void SubscribeFinished() =>
        Analytics.RegisterPopupOpenCompleteAction<AdditionalGridEventFinishedPopup>(_ => TrackFinished(static () => new() { MilestonesCount = CompletedLevels }));

    protected override void SubscribeOther() =>
        AdditionalGridEventDataManager.PremiumBought += () => TrackUpgrade(static () => new() { MilestoneNumber = CompletedLevels });
}
