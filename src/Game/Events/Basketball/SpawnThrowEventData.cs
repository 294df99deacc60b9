using ProtoBuf;

namespace Lumora.Events;

[ProtoContract]
public sealed class SpawnThrowEventData
{
    /// <summary>When the present run of the basketball event began, in local time. <see cref="DateTime.MinValue"/> before the first run.</summary>
    [ProtoMember(1)] public DateTime StartTime;
    [ProtoMember(2)] public DateTime EndTime;
    /// <summary>The id of the checkpoint that the player is working on.</summary>
    [ProtoMember(3)] public string CurrentCheckpoint = "";
    [ProtoMember(4)] public int CurrentProgress;
    [ProtoMember(5)] public bool IsStartPopupShown;
    [ProtoMember(6)] public bool EndPopupShown;
    [ProtoMember(7)] public bool EventFinished;
    [ProtoMember(8)] public bool StartedByCalendar;
    [ProtoMember(9)] public string EventId = "";
}
