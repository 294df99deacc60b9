namespace Lumora.Online;

/// <summary>
/// The base of the reports about one kind of event, from its start to its result. Each report contains the state after what it reports.
/// </summary>
public abstract class BaseLiveOpsAnalytics
{
    /// <summary>
    /// The name of the event in the reports. It is read anew for each report, because another event of the same kind may have begun meanwhile.
    /// </summary>
    protected abstract string EventName { get; }

    public void Init()
    {
        SubscribeIsAvailable();
        SubscribeStarted();
        SubscribeScreenOpen();
        SubscribeMilestone();
        SubscribeFinished();
        SubscribeOther();
    }

    protected abstract void SubscribeIsAvailable();
    protected abstract void SubscribeStarted();
    protected virtual void SubscribeScreenOpen() { }
    protected abstract void SubscribeMilestone();
    protected abstract void SubscribeFinished();
    protected virtual void SubscribeOther() { }

    protected void TrackIsAvailable() => TrackEvent("event_is_available", null);
    protected void TrackStarted(Func<LiveOpsEventParams>? additionalParams) => TrackEvent("event_started", additionalParams);
    protected void TrackScreenOpen(Func<LiveOpsEventParams>? additionalParams) => TrackEvent("event_screen_open", additionalParams);
    protected void TrackMilestone(Func<LiveOpsEventParams> additionalParams) => TrackEvent("event_milestone", additionalParams);
    protected void TrackFinished(Func<LiveOpsEventParams> additionalParams) => TrackEvent("event_result", additionalParams);
    protected void TrackUpgrade(Func<LiveOpsEventParams> additionalParams) => TrackEvent("event_upgrade", additionalParams);

    private void TrackEvent(string analyticsEventName, Func<LiveOpsEventParams>? additionalParams) => Analytics.Send(() =>
    {
        var told = additionalParams?.Invoke() ?? [];
        told.EventName = EventName;
        Analytics.TrackEvent(analyticsEventName, told.ToAnalyticsString(), Analytics.Context);
    });
}

/// <summary>The data of a report about an event. The entries keep the order in which they were added.</summary>
public sealed class LiveOpsEventParams : Dictionary<string, object>
{
    public int MilestoneNumber { set => this["milestone_number"] = value; }
    public int MilestonesCount { set => this["milestones_count"] = value; }
    public string MilestoneName { set => this["milestone_name"] = value; }
    public string EventName { set => this["event_name"] = value; }
}
