using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The to-do list of the flows with missions.</summary>
[ProtoContract]
public sealed class MissionsData
{
    [ProtoMember(1)] public MissionChapter? CurrentChapter;
    [ProtoMember(2)] public MissionRewardData? UncollectedReward;
    /// <summary>Where in the list of episodes the next repeat chapter begins.</summary>
    [ProtoMember(3)] public int CurrentRepeatEpisodeId;
}

[ProtoContract]
public sealed class MissionChapter
{
    /// <summary>From 1.</summary>
    [ProtoMember(1)] public int ChapterId;
    [ProtoMember(2)] public List<BaseMissionData> Missions = [];

    [JsonIgnore] public bool IsCompleted => Missions.TrueForAll(static mission => mission.IsCompleted);
}
