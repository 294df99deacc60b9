using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class MergeChallengeData
{
    [ProtoMember(1)] public string EventId = "";
    /// <summary>Counted, and not yet spent on a step.</summary>
    [ProtoMember(2)] public int CollectedCurrency;
    /// <summary>Of the next step; also the number of those taken.</summary>
    [ProtoMember(3)] public int CurrentCheckPointIndex;
    /// <summary>The clock's reading as <see cref="DateTimeConverter"/> writes it, and 0 before the first run.</summary>
    [ProtoMember(4)] public long BufferedStartDate;
    /// <summary>She knows how it ended.</summary>
    [ProtoMember(5)] public bool IsResultShowed;
    [ProtoMember(6)] public int CollectedCurrencySum;
    [ProtoMember(7)] public bool StartedByCalendar;
    [ProtoMember(8)] public long BufferedEndDate;
    [ProtoMember(9)] public bool StartPopupShown;
}
