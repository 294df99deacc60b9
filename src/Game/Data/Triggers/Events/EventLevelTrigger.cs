using Lumora.Events;

namespace Lumora.Data;

/// <summary>A condition that is met when this event reaches a suitable level. The reached level stands on the left of the operator.</summary>
public sealed class EventLevelTriggerData : BaseOperatorTriggerData
{
    public string EventId = "";
    public int Level;
}

public sealed class EventLevelTrigger : BaseGenericFeatureTrigger<EventLevelTriggerData>
{
    public EventLevelTrigger(EventLevelTriggerData data) : base(data) => AdditionalGridEventDataManager.NewLevelAchieved += OnNewLevelAchieved;

    public override void Unsubscribe() => AdditionalGridEventDataManager.NewLevelAchieved -= OnNewLevelAchieved;

    private void OnNewLevelAchieved(int level) => UnlockIf(AdditionalGridEventDataManager.EventId == Data.EventId && Data.Operator.Operator(level, Data.Level));
}
