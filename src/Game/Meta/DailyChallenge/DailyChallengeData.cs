using Lumora.House;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>How far the player has come with today's challenge.</summary>
[ProtoContract]
public sealed class DailyChallengeData
{
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<string, ChallengeTaskData> Tasks = [];
    /// <summary>Every task is done.</summary>
    [ProtoMember(2)] public bool Collected;
    [ProtoMember(3)] public bool RewardCollected;
    /// <summary>When this challenge ends, in local time.</summary>
    [ProtoMember(4)] public DateTime ResetTime;
    /// <summary><see cref="Room.Placeholder"/>: whichever room is the current one.</summary>
    [ProtoMember(5)] public Room Room = Room.Placeholder;
}

[ProtoContract]
public sealed class ChallengeTaskData
{
    [ProtoMember(1)] public int CompletedAmount;
    /// <summary>The goal was reached.</summary>
    [ProtoMember(2)] public bool Collected;
    /// <summary>The popup counts up from here.</summary>
    [ProtoMember(3)] public int LastSeenCompletedAmount;
}
