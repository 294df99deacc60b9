namespace Lumora.Merge;

/// <summary>The catalogue of all tokens, shared by every board, and the tables of the main board that go with it.</summary>
public sealed class TokensConfig : JsonSingletonConfigAsset<TokensConfig>, IInitialFieldProvider
{
    private static readonly Dictionary<(TokenType, int), ConsumableTokenConfig> ConsumableValues = [];

    [Stored] private TokenLevelsConfig[] _tokenLevels = [];
    [Stored] private SerializedDictionary<TokenType, TokenType[]> _tokenParents = [];
    [Stored] private InitialLevelConfig _initialLevel = new();
    [Stored] private GridLockConfig[] _lockers = [];
    [Stored] private BubbleTokenConfig _bubbleConfig = new();
    [Stored] private MergeStorageConfig _storageConfig = new();
    [Stored] private CustomDropsConfig _customDropsConfig = new();
    [Stored] private CustomLootBoxConfig[] _customLootBoxes = [];
    [Stored] private CustomRoomBoxConfig[] _customRoomBoxes = [];
    [Stored] private TokenType[] _sideDropsTokens = [];
    [Stored] private TokenType[] _obstacleEdgeCaseRansomTokens = [];

    private readonly Dictionary<TokenType, TokenLevelsConfig> _chainByType = [];

    /// <summary>All chains, in the order of the album.</summary>
    public static IReadOnlyList<TokenLevelsConfig> Chains => Instance._tokenLevels;
    public static InitialLevelConfig InitialLevel => Instance._initialLevel;
    public static BubbleTokenConfig BubbleConfig => Instance._bubbleConfig;
    public static MergeStorageConfig StorageConfig => Instance._storageConfig;
    public static CustomDropsConfig CustomDropsConfig => Instance._customDropsConfig;
    /// <summary>The chains that an obstacle asks for when the board offers nothing better.</summary>
    public static TokenType[] ObstacleEdgeCaseRansomTokens => Instance._obstacleEdgeCaseRansomTokens;

    /// <summary>The locked areas. Those that begin below the board's present height are left out.</summary>
    public static GridLockConfig[] Lockers => MergeGrid.HasSecondField ? Instance._lockers : Array.FindAll(Instance._lockers, IsInForce);

    public static TokenLevelsConfig? FindLevelsConfig(TokenType type) => Instance._chainByType.GetValueOrDefault(type);
    public static BaseTokenConfig? GetConfig(TokenType type, int level) => FindLevelsConfig(type)?.FindConfig(level);
    /// <summary>Returns the token's record. A level that the chain does not have is replaced by the nearest one.</summary>
    public static BaseTokenConfig? GetNearestConfig(TokenType type, int level) => GetConfig(type, Math.Max(1, Math.Min(level, GetMaxLevel(type))));
    public static List<BaseTokenConfig> FindLevelsConfigs(TokenCategory category) => [.. Chains.SelectMany(chain => chain.FindConfigs(category))];

    public static int GetMaxLevel(TokenType type) => FindLevelsConfig(type)?.MaxLevel ?? 0;
    public static bool HasUpgrade(TokenType type, int level) => FindLevelsConfig(type)?.HasUpgrade(level) ?? false;

    /// <summary>Returns the chain's highest level of this category, or 0 if it has none. Its last levels can be of another category.</summary>
    public static int GetMaxLevel(TokenType type, TokenCategory category)
    {
        var level = GetMaxLevel(type);
        while (level > 0 && GetConfig(type, level)?.Category != category)
            level--;
        return level;
    }

    /// <summary>Returns the generator chains that produce this chain, or null.</summary>
    public static TokenType[]? GetParents(TokenType type) => Instance._tokenParents.TryGetValue(type, out var parents) ? parents : null;

    /// <summary>Returns the lowest level of the chain that a generator produces. The player cannot get lower ones at will.</summary>
    public static int GetLowestMadeLevel(TokenType type) => (GetParents(type) ?? [])
        .SelectMany(static parent => FindLevelsConfig(parent)?.Levels ?? []).OfType<IParentConfig>()
        .SelectMany(static generator => generator.ChildItems).Where(child => child.Item.Type == type)
        .Select(static child => child.Item.Level).DefaultIfEmpty(1).Min();

    public static List<TokenType> GetTypes(TokenCollectionType collectionType) =>
        [.. Chains.Where(chain => chain.CollectionType == collectionType).Select(static chain => chain.Type)];

    public static bool IsCollectionCategoryValid(TokenCollectionType collectionType) => Chains.Any(chain => chain.CollectionType == collectionType);
    /// <summary>Whether the chain appears in the album.</summary>
    public static bool IsTokenTypeValid(TokenType tokenType) => FindLevelsConfig(tokenType) is { CollectionType: not TokenCollectionType.None };
    public static bool IsSideDrop(TokenType type) => Instance._sideDropsTokens.Contains(type);

    /// <summary>Returns the record of a currency token. The first answer holds for the whole run, even when the catalogue is overwritten.</summary>
    public static ConsumableTokenConfig? GetConsumableValue(TokenType type, int level)
    {
        if (!ConsumableValues.TryGetValue((type, level), out var config) && GetConfig(type, level) is ConsumableTokenConfig found)
            ConsumableValues[(type, level)] = config = found;
        return config;
    }

    public static CustomLootBoxConfig? FindCustomLootBox(string? id) => Array.Find(Instance._customLootBoxes, box => box.ID == id);
    public static CustomRoomBoxConfig? FindCustomRoomBox(string? id) => Array.Find(Instance._customRoomBoxes, box => box.ID == id);
    public static CustomRoomBoxConfig? GetRandomRoomBox() => Instance._customRoomBoxes.Random();

    /// <summary>Whether the cell lies in the area of a room that this board has not opened.</summary>
    public static bool IsGridLocked(int i, int j, MergeDataManager dataManager)
    {
        foreach (var locker in Instance._lockers)
            if (locker.Covers(i, j) && IsInForce(locker) && !dataManager.IsGridUnlocked(locker.Room))
                return true;
        return false;
    }

    public TokenData[] GetInitialLevel() => _initialLevel.GetLevel();

    protected override void OnRead()
    {
        _chainByType.Clear();
        foreach (var chain in _tokenLevels)
            _chainByType.TryAdd(chain.Type, chain);
        foreach (var generator in _tokenLevels.SelectMany(static chain => chain.Levels).OfType<ParentConfig>())
            generator.MendCooldown();
    }

    private static bool IsInForce(GridLockConfig locker) => MergeGrid.HasSecondField || locker.Row < MergeGrid.CurrentGridHeight;
}
