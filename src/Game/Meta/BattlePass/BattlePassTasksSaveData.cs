using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

[ProtoContract]
public sealed class BattlePassTasksSaveData
{
    /// <summary>The progress of the current quests, by <see cref="BattlePassTaskSaveData.SaveId"/>.</summary>
    [ProtoMember(3), ProtoMap(DisableMap = true)] public Dictionary<string, BattlePassTaskProgressData> Progresses = [];
    /// <summary>The current blocks of quests, at most one of each type.</summary>
    [ProtoMember(5)] public List<BattlePassTasksBlockData> Blocks = [];
}

[ProtoContract]
public sealed class BattlePassTasksBlockData
{
    [ProtoMember(1)] public BattlePassTaskType TaskType;
    /// <summary>The local time at which the next block follows. The endless block has <see cref="DateTime.MaxValue"/>.</summary>
    [ProtoMember(2)] public DateTime EndTime;
    [ProtoMember(3)] public List<BattlePassTaskSaveData> Tasks = [];
}

/// <summary>A quest: one step of a task, as it stood in the settings when its block began.</summary>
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
    /// <summary>The progress that was counted, which may exceed the quest's goal.</summary>
    [ProtoMember(1)] public int Progress;
    [ProtoMember(2)] public bool IsCompleted;
    [ProtoMember(3)] public bool IsCollected;
}
