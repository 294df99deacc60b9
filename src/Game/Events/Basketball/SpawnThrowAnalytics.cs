using Lumora.Online;

namespace Lumora.Events;

/// <summary>Reports of the basketball event. One popup serves as its start, its progress and its end.</summary>
public sealed class SpawnThrowAnalytics : BaseLiveOpsAnalytics
{
    private const string Count = "score";

    protected override string EventName => SpawnThrowEventDataManager.EventId.ToLowerInvariant();

    private static int Score => SpawnThrowEventManager.CurrentProgress;
    private static int Step => SpawnThrowEventManager.MilestoneNumber;

    // This report is also sent when the event goes on after a launch.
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
