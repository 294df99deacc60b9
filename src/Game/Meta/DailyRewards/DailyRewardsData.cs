using ProtoBuf;

namespace Lumora.Meta;

/// <summary>Which days the player has reached ("completed"), and whose rewards she has taken.</summary>
[ProtoContract]
public sealed class DailyRewardsData
{
    [ProtoMember(1)] public int CompletedMonthDays;
    [ProtoMember(2)] public int CompletedWeekDays;
    [ProtoMember(3)] public List<int> CollectedMonthDays = [];
    /// <summary>In the order of taking.</summary>
    [ProtoMember(4)] public List<int> CollectedWeekDays = [];
    /// <summary>Unix seconds; 0 before the first visit.</summary>
    [ProtoMember(5)] public long LastEnterTimestamp;
    [ProtoMember(6)] public int CurrentWeek = 1;
}
