using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class RateUsData
{
    [ProtoMember(1)] public List<string> FiredIds = [];
    [ProtoMember(2)] public List<NextDayRateUsTriggersData> NextDayTriggers = [];
    /// <summary>The fired ones that are used up.</summary>
    [ProtoMember(3)] public List<string> DisabledTriggers = [];
    [ProtoMember(4)] public bool IsRateUsConfirmed;
}

[ProtoContract]
public sealed class NextDayRateUsTriggersData
{
    [ProtoMember(1)] public string Id = "";
    /// <summary>When its other conditions were met, in Unix seconds.</summary>
    [ProtoMember(2)] public long StartTime;
}
