using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class ActionTriggersData
{
    /// <summary>The ids of the one-time entries of <see cref="TaskSlotsTriggersConfig"/> that have run, in the order in which they ran.</summary>
    [ProtoMember(1)] public List<string> FiredIds = [];
    [ProtoMember(2)] public List<NextDayActionTriggersData> NextDayActions = [];
    [ProtoMember(3)] public List<string> DisabledTriggers = [];
    [ProtoMember(4)] public List<string> FiredSlotChargesDepletedIds = [];
    [ProtoMember(5)] public List<SlotOnCdData> FiredSlotOnCdIds = [];
    [ProtoMember(6)] public Dictionary<TaskGenerationSystemConfig.SlotType, int> OverridenMaxAmounts = [];
}

[ProtoContract]
public sealed class NextDayActionTriggersData
{
    [ProtoMember(1)] public string Id = "";
    /// <summary>The time at which the entry's other conditions were met, in Unix seconds.</summary>
    [ProtoMember(2)] public long StartTime;
}

[ProtoContract]
public sealed class SlotOnCdData
{
    [ProtoMember(1)] public string SlotId = "";
    [ProtoMember(2)] public TaskGenerationSystemConfig.SlotType SlotType;
}
