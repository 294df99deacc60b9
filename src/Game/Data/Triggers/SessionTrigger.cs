namespace Lumora.Data;

public enum SessionTriggerType { NextLaunch = 1, NextDay = 2 }

public sealed class SessionTriggerData : BaseTriggerData
{
    public SessionTriggerType TriggerType = SessionTriggerType.NextLaunch;
}

/// <summary>A condition that is never met by itself. It tells the owner of the list to wait for a later session once the other conditions are
/// met.</summary>
public sealed class SessionTrigger(SessionTriggerData data) : BaseGenericFeatureTrigger<SessionTriggerData>(data);
