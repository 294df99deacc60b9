using Lumora.Events;

namespace Lumora.Data;

/// <summary>This event reaches a new level, which stands on the left.</summary>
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
