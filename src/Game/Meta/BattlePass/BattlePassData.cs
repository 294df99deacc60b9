using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The record of one season of the Lantern Club. The next season begins with a new record. All times are local.</summary>
[ProtoContract]
public sealed class BattlePassData
{
    /// <summary>The start of the season or, once that is over, of the next one: <see cref="DateTime.MaxValue"/> when none is known.</summary>
    [ProtoMember(1)] public DateTime StartTime;
    /// <summary>The season's points, at most those that the last level needs.</summary>
    [ProtoMember(2)] public int Progress;
    /// <summary>The points won beyond the last level that no extra reward has used up yet.</summary>
    [ProtoMember(3)] public int ExtraRewardProgress;
    [ProtoMember(4), ProtoMap(DisableMap = true)] public Dictionary<int, BattlePassLevelProgressData> LevelsProgresses = [];
    [ProtoMember(5)] public BattlePassTasksSaveData? TasksData;
    [ProtoMember(6)] public bool IsTicketPurchased;
    [ProtoMember(7)] public bool StartScreenShown;
    /// <summary>Unused. The number stays taken, because older saves hold it.</summary>
    [ProtoMember(8)] public bool ShowEndScreen;
    /// <summary>Whether the season is over and the next one has not begun.</summary>
    [ProtoMember(9)] public bool IsOnCooldown;
    /// <summary>The first moment after the season.</summary>
    [ProtoMember(10)] public DateTime EndTime;
    [ProtoMember(11)] public bool EndScreenShown;
    /// <summary>Whether the calendar began the season. The player's first season begins when the feature opens.</summary>
    [ProtoMember(12)] public bool StartedByCalendar;
    /// <summary>Whether there are new quests that no popup has shown yet.</summary>
    [ProtoMember(13)] public bool ShowTasksOnRestart;
    /// <summary>Whether a ticket has brought the lantern stall, a generator on the board.</summary>
    [ProtoMember(14)] public bool HasParent;
    /// <summary>Whether a ticket that came too late for this season begins with the next one.</summary>
    [ProtoMember(15)] public bool HasNextTicket;
    /// <summary>Whether a paid lantern stall comes with the next season.</summary>
    [ProtoMember(16)] public bool HasNextParent;

    /// <summary>Whether the player has seen the season's start or has entered the club without it. Only then its end has something to show.</summary>
    public bool IsKnown => StartScreenShown || IsTicketPurchased || Progress > 0;
}

/// <summary>Which rewards of one level the player has taken.</summary>
[ProtoContract]
public sealed class BattlePassLevelProgressData
{
    [ProtoMember(1)] public bool IsFreeCollected;
    [ProtoMember(2)] public bool IsPremiumCollected;
}
