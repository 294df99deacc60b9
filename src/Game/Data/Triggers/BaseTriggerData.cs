namespace Lumora.Data;

/// <summary>A condition in the settings, which name its kind with "$type".</summary>
public abstract class BaseTriggerData;

/// <summary>A condition that compares two numbers. Each kind says which of them stands on the left of the operator.</summary>
public abstract class BaseOperatorTriggerData : BaseTriggerData
{
    public string Operator = "==";
}

/// <summary>A condition that settings may contain, but that no trigger supports.</summary>
public sealed class TasksPresetTriggerData : BaseTriggerData
{
    public string PresetId = "";
}

/// <summary>A condition that settings may contain, but that no trigger supports.</summary>
public sealed class EpisodesLeftTriggerData : BaseOperatorTriggerData
{
    public int Amount;
}
