using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

[ProtoContract]
public sealed class BattlePassTasksSaveData
{
    /// <summary>By <see cref="BattlePassTaskSaveData.SaveId"/>, for the tasks on show.</summary>
    [ProtoMember(3), ProtoMap(DisableMap = true)] public Dictionary<string, BattlePassTaskProgressData> Progresses = [];
    /// <summary>At most one of each type.</summary>
    [ProtoMember(5)] public List<BattlePassTasksBlockData> Blocks = [];
}

[ProtoContract]
public sealed class BattlePassTasksBlockData
{
    [ProtoMember(1)] public BattlePassTaskType TaskType;
    /// <summary>Local. The endless block has the last of all moments.</summary>
    [ProtoMember(2)] public DateTime EndTime;
    [ProtoMember(3)] public List<BattlePassTaskSaveData> Tasks = [];
}

/// <summary>One step of a task, as it stood in the settings when its block began.</summary>
[ProtoContract]
public sealed class BattlePassTaskSaveData
{
    [ProtoMember(1)] public string Id = "";
    [ProtoMember(2)] public int Milestone;
    [ProtoMember(3)] public BattlePassTaskType TaskType;
    [ProtoMember(4)] public BattlePassTaskTicketType TicketType;
    [ProtoMember(5)] public int Condition;
    [ProtoMember(6)] public BaseTokenData? TokenCondition;
    [ProtoMember(7)] public int Reward;

    public string SaveId => field ??= $"{Id}/{Milestone}";

    public string GetTaskDescription() => BattlePassConfig.DescriptionOf(this);
}

[ProtoContract]
public sealed class BattlePassTaskProgressData
{
    /// <summary>May be beyond the goal.</summary>
    [ProtoMember(1)] public int Progress;
    [ProtoMember(2)] public bool IsCompleted;
    [ProtoMember(3)] public bool IsCollected;
}
