using Lumora.Online;

namespace Lumora.Events;

/// <summary>The hoops. One popup serves as their start, their progress and their end.</summary>
public sealed class SpawnThrowAnalytics : BaseLiveOpsAnalytics
{
    private const string Count = "score";

    protected override string EventName => SpawnThrowEventDataManager.EventId.ToLowerInvariant();

    private static int Score => SpawnThrowEventManager.CurrentProgress;
    private static int Step => SpawnThrowEventManager.MilestoneNumber;

    // Also when a launch goes on with it.
    protected override void SubscribeIsAvailable() => SpawnThrowEventManager.EventAvailable += TrackIsAvailable;
    protected override void SubscribeStarted() => SpawnThrowEventDataManager.StartPopupClosed += () => TrackStarted(static () => new() { [Count] = Score });

    protected override void SubscribeMilestone() => SpawnThrowEventManager.EventMilestone += () =>
        TrackMilestone(static () => new() { [Count] = Score, MilestoneNumber = Step, MilestoneName = SpawnThrowEventDataManager.GetLastCompletedCheckpoint() });

    protected override void SubscribeFinished() => Analytics.RegisterPopupOpenCompleteAction<SpawnThrowEventPopup>(popup =>
    {
        if (popup.PopupState == SpawnThrowEventPopupState.End)
            TrackFinished(static () => new() { [Count] = Score, MilestonesCount = Step });
        else
            TrackScreenOpen(static () => new() { [Count] = Score });
    });
}
