namespace Lumora.Data;

/// <summary>Says what happens to the orders of a board, and when. All order slots are created here.</summary>
public sealed class TaskSlotsTriggersConfig : JsonSingletonConfigAsset<TaskSlotsTriggersConfig>
{
    [Stored] private SerializedDictionary<string, TriggerActionsData> _triggerActions = [];

    /// <summary>The entries by their ids, which are saved. Entries that are due together run in this order.</summary>
    public static SerializedDictionary<string, TriggerActionsData> TriggerActions => Instance._triggerActions;
}

public enum TriggerMode
{
    /// <summary>The entry runs once. A new version of the game checks its conditions again, and if they no longer hold, the entry is undone and waits
    /// for them anew.</summary>
    OneTime = 0,
    /// <summary>The entry runs each time its conditions come true, and at every start and new configuration while they hold.</summary>
    Persistent = 1,
}

/// <summary>One entry: its conditions, and the actions that run when they are met.</summary>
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

/// <summary>One action with its board and its arguments. <see cref="TriggerActionsFactory"/> knows all names.</summary>
public sealed class TriggerActionData
{
    [Stored] private string _actionName = "";
    [Stored] private string _containerId = "";
    [Stored] private List<string> _params = [];

    public string ActionName => _actionName;
    public string ContainerId => _containerId;
    public List<string> Params => _params;
}
