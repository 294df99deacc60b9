using Lumora.House;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The player's progress in the present daily challenge.</summary>
[ProtoContract]
public sealed class DailyChallengeData
{
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<string, ChallengeTaskData> Tasks = [];
    /// <summary>Whether all tasks are completed.</summary>
    [ProtoMember(2)] public bool Collected;
    [ProtoMember(3)] public bool RewardCollected;
    /// <summary>The local time at which this challenge ends.</summary>
    [ProtoMember(4)] public DateTime ResetTime;
    /// <summary>The room whose challenge it is. <see cref="Room.Placeholder"/> stands for the current room.</summary>
    [ProtoMember(5)] public Room Room = Room.Placeholder;
}

[ProtoContract]
public sealed class ChallengeTaskData
{
    [ProtoMember(1)] public int CompletedAmount;
    /// <summary>Whether the goal was reached.</summary>
    [ProtoMember(2)] public bool Collected;
    /// <summary>The amount that the popup has last shown. The line over the board counts up from it.</summary>
    [ProtoMember(3)] public int LastSeenCompletedAmount;
}
