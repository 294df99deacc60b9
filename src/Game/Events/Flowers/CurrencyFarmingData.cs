using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class CurrencyFarmingData
{
    /// <summary>The flowers that the player has collected towards the next step.</summary>
    [ProtoMember(1)] public int CollectedCurrency;
    [ProtoMember(2)] public int CollectedCurrencySum;
    /// <summary>The number of the step that the player has completed last. 0 before the first.</summary>
    [ProtoMember(3)] public int CurrentCheckPointIndex;
    /// <summary>The start of the flower event's present run, as Unix time in seconds. 0 before the first run.</summary>
    [ProtoMember(4)] public long BufferedStartDate;
    [ProtoMember(5)] public bool IsFinishScreenSeen;
    [ProtoMember(6)] public bool IsStartScreenSeen;
    [ProtoMember(7)] public long BufferedFinishTime;
    [ProtoMember(8)] public string EventId = "";
    [ProtoMember(9)] public bool StartedByCalendar;
    /// <summary>Whether the flower event has ended and all completed steps have been paid.</summary>
    [ProtoMember(10)] public bool IsEnded;
}
