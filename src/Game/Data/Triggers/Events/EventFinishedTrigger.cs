using Lumora.Events;

namespace Lumora.Data;

/// <summary>A condition that is met when this event ends, whether it was completed or not.</summary>
public sealed class EventFinishedTriggerData : BaseTriggerData
{
    public string EventId = "";
}

public sealed class EventFinishedTrigger : BaseGenericFeatureTrigger<EventFinishedTriggerData>
{
    public EventFinishedTrigger(EventFinishedTriggerData data) : base(data) => AdditionalGridEventDataManager.EventFinished += OnEventFinished;

    public override void Unsubscribe() => AdditionalGridEventDataManager.EventFinished -= OnEventFinished;

    private void OnEventFinished(bool isCompleted) => UnlockIf(AdditionalGridEventDataManager.EventId == Data.EventId);
}
