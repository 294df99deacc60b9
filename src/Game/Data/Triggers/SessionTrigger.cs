namespace Lumora.Data;

public enum SessionTriggerType { NextLaunch = 1, NextDay = 2 }

public sealed class SessionTriggerData : BaseTriggerData
{
    public SessionTriggerType TriggerType = SessionTriggerType.NextLaunch;
}

/// <summary>Never fires. It tells the owner of its list to wait for a later session once the others are met.</summary>
public sealed class SessionTrigger(SessionTriggerData data) : BaseGenericFeatureTrigger<SessionTriggerData>(data);
