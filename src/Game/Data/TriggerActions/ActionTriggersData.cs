using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class ActionTriggersData
{
    [ProtoMember(4)] public List<string> FiredSlotChargesDepletedIds = [];
    [ProtoMember(5)] public List<SlotOnCdData> FiredSlotOnCdIds = [];
}

[ProtoContract]
public sealed class SlotOnCdData
{
    [ProtoMember(1)] public string SlotId = "";
    [ProtoMember(2)] public TaskGenerationSystemConfig.SlotType SlotType;
}
