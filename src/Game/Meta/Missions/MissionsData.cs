using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The record of the player's missions, in the flows that have them.</summary>
[ProtoContract]
public sealed class MissionsData
{
    [ProtoMember(1)] public MissionChapter? CurrentChapter;
    [ProtoMember(2)] public MissionRewardData? UncollectedReward;
    /// <summary>The place in the list of episodes at which the next repeat chapter begins.</summary>
    [ProtoMember(3)] public int CurrentRepeatEpisodeId;
}

[ProtoContract]
public sealed class MissionChapter
{
    /// <summary>The number of the chapter, from 1.</summary>
    [ProtoMember(1)] public int ChapterId;
    [ProtoMember(2)] public List<BaseMissionData> Missions = [];

    [JsonIgnore] public bool IsCompleted => Missions.TrueForAll(static mission => mission.IsCompleted);
}
