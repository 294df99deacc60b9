namespace Lumora.Data;

/// <summary>What happens to the orders of a board, and when. No slot comes from anywhere else.</summary>
public sealed class TaskSlotsTriggersConfig : JsonSingletonConfigAsset<TaskSlotsTriggersConfig>
{
    [Stored] private SerializedDictionary<string, TriggerActionsData> _triggerActions = [];

    /// <summary>By their ids, which are saved. Those that are due together run in this order.</summary>
    public static SerializedDictionary<string, TriggerActionsData> TriggerActions => Instance._triggerActions;
}

public enum TriggerMode
{
    /// <summary>Its conditions must be of those that can be checked at a start and stay true, or each new version takes it back.</summary>
    OneTime = 0,
    /// <summary>Runs when its conditions come true, and at every start and configuration update while they hold.</summary>
    Persistent = 1,
}

/// <summary>One entry: conditions, and what is done when they are met.</summary>
public sealed class TriggerActionsData
{
    [Stored] private FeatureUnlockType _unlockType = FeatureUnlockType.AllTriggers;
    [Stored] private TriggerMode _mode;
    [Stored] private List<BaseTriggerData> _triggerDatas = [];
    [Stored] private List<TriggerActionData> _actionDatas = [];

    public FeatureUnlockType UnlockType => _unlockType;
    public TriggerMode Mode => _mode;
    public List<BaseTriggerData> TriggerDatas => _triggerDatas;
    public List<TriggerActionData> ActionData => _actionDatas;
}

/// <summary>One of the actions of <see cref="TriggerActionsFactory"/>, with its board and its arguments.</summary>
public sealed class TriggerActionData
{
    [Stored] private string _actionName = "";
    [Stored] private string _containerId = "";
    [Stored] private List<string> _params = [];

    public string ActionName => _actionName;
    public string ContainerId => _containerId;
    public List<string> Params => _params;
}
