using Lumora.Events;

namespace Lumora.Data;

/// <summary>A condition that is met when this event with a second board becomes available.</summary>
public sealed class EventStartedTriggerData : BaseTriggerData
{
    public string EventId = "";
}

public sealed class EventStartedTrigger : BaseGenericFeatureTrigger<EventStartedTriggerData>
{
    public EventStartedTrigger(EventStartedTriggerData data) : base(data) => AdditionalGridEventDataManager.EventBecameAvailable += OnEventBecameAvailable;

    public override void Unsubscribe() => AdditionalGridEventDataManager.EventBecameAvailable -= OnEventBecameAvailable;

    private void OnEventBecameAvailable() => UnlockIf(AdditionalGridEventDataManager.IsCurrent(Data.EventId));
}
