using ProtoBuf;

namespace Lumora.Events;

/// <summary>The saved state of one run of the event with its own board. The next run begins with a new record.</summary>
[ProtoContract]
public sealed class AdditionalGridEventData
{
    /// <summary>When the event's run began, as Unix time in seconds. 0 before the first run.</summary>
    [ProtoMember(1)] public long StartTimestamp;
    [ProtoMember(2)] public string EventId = "";
    [ProtoMember(3)] public int CurrentLevel = 1;
    /// <summary>The experience that the player has gained towards the next level of the event.</summary>
    [ProtoMember(4)] public int CurrentCurrency;
    [ProtoMember(5)] public bool IsStartScreenSeen;
    [ProtoMember(6)] public bool IsFinishScreeSeen;
    [ProtoMember(7)] public bool IsPremiumPurchased;
    [ProtoMember(8)] public long FinishTimestamp;
    [ProtoMember(9)] public bool StartedByCalendar;
    /// <summary>The date on which the popup that reminds the player of the event was last shown.</summary>
    [ProtoMember(10)] public DateTime LastInfoShowDate;
}
