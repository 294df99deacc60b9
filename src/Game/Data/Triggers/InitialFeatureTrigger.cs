namespace Lumora.Data;

public sealed class InitialTriggerData : BaseTriggerData;

/// <summary>Met from the start.</summary>
public sealed class InitialFeatureTrigger : BaseFeatureTrigger
{
    public InitialFeatureTrigger() => UnlockIf(true);
}
