using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class MergeChallengeData
{
    [ProtoMember(1)] public string EventId = "";
    /// <summary>What the player has earned in the bake-off and not yet used for one of its steps.</summary>
    [ProtoMember(2)] public int CollectedCurrency;
    /// <summary>The index of the next step, which is also the number of steps whose prize has been taken.</summary>
    [ProtoMember(3)] public int CurrentCheckPointIndex;
    /// <summary>The start of the bake-off's present run, as <see cref="DateTimeConverter"/> writes it. 0 before the first run.</summary>
    [ProtoMember(4)] public long BufferedStartDate;
    /// <summary>Whether the player has seen the result of the last bake-off.</summary>
    [ProtoMember(5)] public bool IsResultShowed;
    [ProtoMember(6)] public int CollectedCurrencySum;
    [ProtoMember(7)] public bool StartedByCalendar;
    [ProtoMember(8)] public long BufferedEndDate;
    [ProtoMember(9)] public bool StartPopupShown;
}
