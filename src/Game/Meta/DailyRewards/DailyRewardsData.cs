using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The days that the player has reached ("completed"), and those whose reward they have taken ("collected").</summary>
[ProtoContract]
public sealed class DailyRewardsData
{
    [ProtoMember(1)] public int CompletedMonthDays;
    [ProtoMember(2)] public int CompletedWeekDays;
    [ProtoMember(3)] public List<int> CollectedMonthDays = [];
    /// <summary>The days whose reward was taken, in the order of taking.</summary>
    [ProtoMember(4)] public List<int> CollectedWeekDays = [];
    /// <summary>The time of the last visit in Unix seconds, or 0 before the first one.</summary>
    [ProtoMember(5)] public long LastEnterTimestamp;
    [ProtoMember(6)] public int CurrentWeek = 1;
}
