using ProtoBuf;

namespace Lumora.MiniGames;

/// <summary>The player's tickets for the trend game, and the videos that she has found.</summary>
[ProtoContract]
public sealed class TikTokData
{
    /// <summary>In the order gained; an id may come more than once.</summary>
    [ProtoMember(1)] public List<string> Tickets = [];
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, TikTokPoolData> PoolDatas = [];
}

[ProtoContract]
public sealed class TikTokPoolData
{
    [ProtoMember(1)] public HashSet<string> CompletedTicTokIds = [];
    [ProtoMember(2)] public string? LastViewedId;
}
