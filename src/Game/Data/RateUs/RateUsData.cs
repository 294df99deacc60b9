using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class RateUsData
{
    [ProtoMember(1)] public List<string> FiredIds = [];
    [ProtoMember(2)] public List<NextDayRateUsTriggersData> NextDayTriggers = [];
    /// <summary>The fired triggers for which a prompt has shown, or never will.</summary>
    [ProtoMember(3)] public List<string> DisabledTriggers = [];
    [ProtoMember(4)] public bool IsRateUsConfirmed;
}

[ProtoContract]
public sealed class NextDayRateUsTriggersData
{
    [ProtoMember(1)] public string Id = "";
    /// <summary>The time at which the trigger's other conditions were met, in Unix seconds.</summary>
    [ProtoMember(2)] public long StartTime;
}
