using ProtoBuf;

namespace Lumora.MiniGames;

/// <summary>The player's tickets for the trend game, and the videos that have been found.</summary>
[ProtoContract]
public sealed class TikTokData
{
    /// <summary>The ids of all tickets in the order in which they were gained. An id may occur more than once.</summary>
    [ProtoMember(1)] public List<string> Tickets = [];
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, TikTokPoolData> PoolDatas = [];
}

[ProtoContract]
public sealed class TikTokPoolData
{
    [ProtoMember(1)] public HashSet<string> CompletedTicTokIds = [];
    [ProtoMember(2)] public string? LastViewedId;
}
