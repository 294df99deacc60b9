using Lumora.House;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>What the album pays: for a level of a chain, for a whole chain, and for a room furnished in one style.</summary>
public sealed class CollectionsConfig : JsonSingletonConfigAsset<CollectionsConfig>
{
    [Stored] private CollectionReward _singleTokenReward = new();
    [Stored] private List<TokenCategoryReward> _tokenCategoriesRewards = [];
    [Stored] private List<RoomCategoryReward> _roomCategoriesRewards = [];

    public static CollectionReward SingleTokenReward => Instance._singleTokenReward;
    /// <summary>The rewards for complete chains, in the order of the album's tabs.</summary>
    public static IReadOnlyList<TokenCategoryReward> TokenCategoriesRewards => Instance._tokenCategoriesRewards;
    public static IReadOnlyList<RoomCategoryReward> RoomCategoriesRewards => Instance._roomCategoriesRewards;

    public static List<TokenCollectionType> GetAvailableTokenTypes() => [.. TokenCategoriesRewards.Select(static category => category.CollectionType)];
    public static CollectionReward? GetReward(TokenCollectionType type) => Find(type)?.Reward;
    public static TokenInfo? GetIconInfo(TokenCollectionType type) => Find(type)?.Icon;

    public static CollectionReward? GetReward(Room room, int tier) =>
        Instance._roomCategoriesRewards.Find(entry => entry.Room == room)?.Tiers.Find(entry => entry.Tier == tier)?.Reward;

    private static TokenCategoryReward? Find(TokenCollectionType type) => Instance._tokenCategoriesRewards.Find(category => category.CollectionType == type);
}

/// <summary>A reward of the album: a currency, tokens, or both.</summary>
public sealed class CollectionReward
{
    public Currency Currency;
    public int CurrencyAmount;
    /// <summary>The token that is paid. Its type is <see cref="TokenType.Empty"/> when there is none.</summary>
    public TokenInfo TokenReward = new();
    public int TokenRewardAmount;
}

public sealed class TokenCategoryReward
{
    public TokenCollectionType CollectionType;
    /// <summary>The reward for each complete chain of this tab.</summary>
    public CollectionReward Reward = new();
    /// <summary>The token that the tab shows as its icon. One without a picture keeps the whole album closed.</summary>
    public TokenInfo Icon = new();
}

public sealed class RoomCategoryReward
{
    public Room Room;
    public List<RoomTierReward> Tiers = [];
}

public sealed class RoomTierReward
{
    /// <summary>The style of the furniture, from 1 to 3.</summary>
    public int Tier;
    public CollectionReward Reward = new();
}
