using ProtoBuf;

namespace Lumora.Meta;

/// <summary>One season. The next one begins with a new record. All times are local.</summary>
[ProtoContract]
public sealed class BattlePassData
{
    /// <summary>While a season is over, the start of the next one, or the last of all moments when none is known.</summary>
    [ProtoMember(1)] public DateTime StartTime;
    /// <summary>Up to those of the last level.</summary>
    [ProtoMember(2)] public int Progress;
    /// <summary>Points beyond the last level that have not bought anything yet.</summary>
    [ProtoMember(3)] public int ExtraRewardProgress;
    [ProtoMember(4), ProtoMap(DisableMap = true)] public Dictionary<int, BattlePassLevelProgressData> LevelsProgresses = [];
    [ProtoMember(5)] public BattlePassTasksSaveData? TasksData;
    [ProtoMember(6)] public bool IsTicketPurchased;
    [ProtoMember(7)] public bool StartScreenShown;
    /// <summary>Reserved.</summary>
    [ProtoMember(8)] public bool ShowEndScreen;
    /// <summary>The season is over, and the next one has not begun.</summary>
    [ProtoMember(9)] public bool IsOnCooldown;
    /// <summary>The first moment after the season.</summary>
    [ProtoMember(10)] public DateTime EndTime;
    [ProtoMember(11)] public bool EndScreenShown;
    /// <summary>The player's first season begins when the feature opens, later ones by the calendar.</summary>
    [ProtoMember(12)] public bool StartedByCalendar;
    /// <summary>There are new quests that no popup has shown yet.</summary>
    [ProtoMember(13)] public bool ShowTasksOnRestart;
    /// <summary>The ticket has brought the lantern stall.</summary>
    [ProtoMember(14)] public bool HasParent;
    /// <summary>A ticket that came too late for this season, and the stall of one, begin with the next.</summary>
    [ProtoMember(15)] public bool HasNextTicket;
    [ProtoMember(16)] public bool HasNextParent;

    /// <summary>She has seen its start, or has come into the club without: its end has something to show.</summary>
    public bool IsKnown => StartScreenShown || IsTicketPurchased || Progress > 0;
}

/// <summary>What has been taken of one level.</summary>
[ProtoContract]
public sealed class BattlePassLevelProgressData
{
    [ProtoMember(1)] public bool IsFreeCollected;
    [ProtoMember(2)] public bool IsPremiumCollected;
}
