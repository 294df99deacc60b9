using Lumora.House;
using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>What the player has discovered, and which of the album's rewards she has taken.</summary>
[ProtoContract]
public sealed class CollectionsData
{
    /// <summary>Levels, by chain.</summary>
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<TokenType, List<int>> CollectedTokenRewards = [];
    [ProtoMember(2)] public List<TokenType> CollectedTokenCollectionsRewards = [];
    /// <summary>Tiers, by room.</summary>
    [ProtoMember(3), ProtoMap(DisableMap = true)] public Dictionary<Room, List<int>> CollectedRoomRewards = [];
    /// <summary>In the order of discovery.</summary>
    [ProtoMember(4)] public List<TokenSpawnData> SpawnedTokens = [];
    /// <summary>How many discovered levels of each tab still have their reward.</summary>
    [ProtoMember(5), ProtoMap(DisableMap = true)] public Dictionary<TokenCollectionType, int> TokensNotifications = [];
}

[ProtoContract]
public sealed class TokenSpawnData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public HashSet<int> SpawnedLevels = [];
}
