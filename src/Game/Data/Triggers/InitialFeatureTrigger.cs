namespace Lumora.Data;

public sealed class InitialTriggerData : BaseTriggerData;

/// <summary>A condition that is always met.</summary>
public sealed class InitialFeatureTrigger : BaseFeatureTrigger
{
    public InitialFeatureTrigger() => UnlockIf(true);
}
