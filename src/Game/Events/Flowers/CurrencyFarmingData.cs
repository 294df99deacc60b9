using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class CurrencyFarmingData
{
    /// <summary>Not yet used up by a step.</summary>
    [ProtoMember(1)] public int CollectedCurrency;
    [ProtoMember(2)] public int CollectedCurrencySum;
    /// <summary>The number of the step reached last; 0 before the first.</summary>
    [ProtoMember(3)] public int CurrentCheckPointIndex;
    /// <summary>Unix time in seconds, and 0 before the first run.</summary>
    [ProtoMember(4)] public long BufferedStartDate;
    [ProtoMember(5)] public bool IsFinishScreenSeen;
    [ProtoMember(6)] public bool IsStartScreenSeen;
    [ProtoMember(7)] public long BufferedFinishTime;
    [ProtoMember(8)] public string EventId = "";
    [ProtoMember(9)] public bool StartedByCalendar;
    /// <summary>Its time was up, and what was reached is paid.</summary>
    [ProtoMember(10)] public bool IsEnded;
}
