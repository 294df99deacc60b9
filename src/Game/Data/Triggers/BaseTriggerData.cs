namespace Lumora.Data;

/// <summary>One thing that the game can wait for. Settings name its kind with "$type".</summary>
public abstract class BaseTriggerData;

/// <summary>A condition that compares two numbers. Each kind says which of them stands on the left.</summary>
public abstract class BaseOperatorTriggerData : BaseTriggerData
{
    public string Operator = "==";
}

/// <summary>Settings may hold it, but no trigger serves it.</summary>
public sealed class TasksPresetTriggerData : BaseTriggerData
{
    public string PresetId = "";
}

/// <summary>Settings may hold it, but no trigger serves it.</summary>
public sealed class EpisodesLeftTriggerData : BaseOperatorTriggerData
{
    public int Amount;
}
