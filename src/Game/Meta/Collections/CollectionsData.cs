using Lumora.House;
using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>What the player has discovered, and which of the album's rewards they have taken.</summary>
[ProtoContract]
public sealed class CollectionsData
{
    /// <summary>The levels whose reward was taken, by chain.</summary>
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<TokenType, List<int>> CollectedTokenRewards = [];
    [ProtoMember(2)] public List<TokenType> CollectedTokenCollectionsRewards = [];
    /// <summary>The styles of furniture whose reward was taken, by room.</summary>
    [ProtoMember(3), ProtoMap(DisableMap = true)] public Dictionary<Room, List<int>> CollectedRoomRewards = [];
    /// <summary>The discovered tokens, in the order of their discovery.</summary>
    [ProtoMember(4)] public List<TokenSpawnData> SpawnedTokens = [];
    /// <summary>For each tab, the number of discovered levels whose reward is still to be taken.</summary>
    [ProtoMember(5), ProtoMap(DisableMap = true)] public Dictionary<TokenCollectionType, int> TokensNotifications = [];
}

[ProtoContract]
public sealed class TokenSpawnData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public HashSet<int> SpawnedLevels = [];
}
