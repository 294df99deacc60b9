using System.Globalization;
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Meta;

/// <summary>Keeps the album's record, also while it is locked: each token that lies free on a board, and the rewards that its screens pay.</summary>
public sealed class CollectionsDataManager : SingletonCloudSavableDataManager<CollectionsDataManager, CollectionsData>
{
    /// <summary>The address of the icon for a style of furniture. {0} stands for the style's number.</summary>
    public const string KeyFormat = "Collections/ButtonsIcons/Room_Tier{0}";

    /// <summary>The numbers of the furniture's styles.</summary>
    public static readonly IReadOnlyList<int> Tiers = [1, 2, 3];

    // The discovered levels by chain. The sets are the record's own.
    private static readonly Dictionary<TokenType, HashSet<int>> Levels = [];
    private static readonly HashSet<string> ReportedIcons = [];
    private static CollectionsData? _indexed;
    private static Task? _contentCheck;
    private static bool _isContentDownloaded;

    public static event Action? TokenNotificationsUpdated;
    public static event Action? RewardCollected;
    /// <summary>Raised once in a run of the game, when the last of the album's icons has come.</summary>
    public static event Action? BecameAvailable;

    public static IReadOnlyDictionary<TokenCollectionType, int> TokensNotifications => Record.TokensNotifications;

    /// <summary>The discovered levels of each chain.</summary>
    public static IReadOnlyDictionary<TokenType, HashSet<int>> SpawnedTokens
    {
        get
        {
            Init();
            return Levels;
        }
    }

    private static CollectionsData Record
    {
        get
        {
            Init();
            return Instance.Data;
        }
    }

    /// <summary>Reads the record and begins to watch the boards. Every query does that too.</summary>
    public static void Init()
    {
        if (_indexed == Instance.Data)
            return;
        if (_indexed is null)
            BaseToken.SetupOnGrid += OnTokenSetupOnGrid;
        _indexed = Instance.Data;
        Levels.Clear();
        foreach (var chain in _indexed.SpawnedTokens)
            Levels[chain.Type] = chain.SpawnedLevels;
        // Older records may lack levels that nobody can make, or count levels that the album no longer shows.
        foreach (var (type, levels) in Levels)
            levels.UnionWith(LevelsThatComeWith(type, 1));
        _indexed.TokensNotifications.Clear();
        foreach (var (type, levels) in Levels)
            foreach (var level in levels)
                Count(type, level);
    }

    /// <summary>Whether the album is unlocked and has all its icons on the device. Each call queues the download of those that are missing.</summary>
    public static bool IsAvailable()
    {
        if (!FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.Collections))
            return false;
        if (!_isContentDownloaded && _contentCheck is not { IsCompleted: false })
            (_contentCheck = CheckContent()).Forget();
        return _isContentDownloaded;
    }

    public static bool IsTokenSpawned(TokenType type, int level) => SpawnedTokens.TryGetValue(type, out var levels) && levels.Contains(level);
    public static bool IsTokenRewardCollected(TokenType type, int level) => Record.CollectedTokenRewards.GetValueOrDefault(type)?.Contains(level) ?? false;
    public static bool IsTokenCollectionRewardCollected(TokenType type) => Record.CollectedTokenCollectionsRewards.Contains(type);
    public static bool IsRoomRewardCollected(Room room, int tier) => Record.CollectedRoomRewards.GetValueOrDefault(room)?.Contains(tier) ?? false;

    /// <summary>The number of all rewards that wait to be taken, as the album's button shows it.</summary>
    public static int GetNotificationsCount() => IsAvailable() ? GetRoomsNotificationCount() + GetTokensNotificationCount() : 0;
    public static int GetTokensNotificationCount() => CollectionsConfig.GetAvailableTokenTypes().Where(TokensConfig.IsCollectionCategoryValid).Sum(GetNotificationCount);
    public static int GetRoomsNotificationCount() => Tiers.Sum(GetNotificationCount);
    public static int GetNotificationCount(TokenCollectionType category) => TokensNotifications.GetValueOrDefault(category);

    public static int GetNotificationCount(int tier) => RoomConfigs.Configs.Keys.Count(room => IsRoomRewardReady(room, tier));

    /// <summary>Whether the player has found the token and not yet taken its reward.</summary>
    public static bool IsTokenRewardReady(TokenType type, int level) => IsTokenSpawned(type, level) && !IsTokenRewardCollected(type, level);

    /// <summary>Whether the room has all its furniture in this style, and a reward that is still to be taken.</summary>
    public static bool IsRoomRewardReady(Room room, int tier) => CollectionsConfig.GetReward(room, tier) is not null && !IsRoomRewardCollected(room, tier)
        && HouseDataManager.GetPurchasedFurnitureCount(room, tier - 1) >= HouseStorage.GetCommonFurnitureCount(room);

    // A reward that is reported twice is recorded once.

    public static void OnTokenRewardCollected(TokenType type, int level)
    {
        if (IsTokenRewardCollected(type, level))
            return;
        Append(Record.CollectedTokenRewards, type, level);
        if (GetNotificationCount(CategoryOf(type)) > 0)
            Record.TokensNotifications[CategoryOf(type)]--;
        OnRewardCollected();
    }

    public static void OnTokenCollectionRewardCollected(TokenType type)
    {
        if (IsTokenCollectionRewardCollected(type))
            return;
        Record.CollectedTokenCollectionsRewards.Add(type);
        OnRewardCollected();
    }

    public static void OnRoomRewardCollected(Room room, int tier)
    {
        if (IsRoomRewardCollected(room, tier))
            return;
        Append(Record.CollectedRoomRewards, room, tier);
        OnRewardCollected();
    }

    /// <summary>
    /// Adds the tokens that have lain on the main board, but not those that the player has only seen in a picture. No discovery is removed, because
    /// the board may have lost its record.
    /// </summary>
    public static void MigrateUnlockedTokens()
    {
        Init();
        foreach (var (type, levels) in GameService.MainGameContainer.MergeDataManager.UnlockedTokens)
            foreach (var level in levels)
                Discover(type, level);
        Instance.Save();
        TokenNotificationsUpdated.Raise();
    }

    private static void OnTokenSetupOnGrid(BaseToken token)
    {
        if (IsTokenSpawned(token.Type, token.Level)
            || token.TokenData.Modifier is LockedTokenModifier or BubbleTokenModifier or HiddenTokenModifier or BoxedTokenModifier or PlayerLevelLockTokenModifier)
            return;
        if (TokensConfig.IsTokenTypeValid(token.Type) && IsAvailable())
            GameController.ShowNewTokenVfx(token);

        var category = CategoryOf(token.Type);
        var waiting = GetNotificationCount(category);
        Discover(token.Type, token.Level);
        DataFolder.WriteBehind();
        Instance.Save();
        if (GetNotificationCount(category) != waiting)
            TokenNotificationsUpdated.Raise();
    }

    private static void Discover(TokenType type, int level)
    {
        if (!Levels.TryGetValue(type, out var levels))
        {
            Record.SpawnedTokens.Add(new() { Type = type, SpawnedLevels = Levels[type] = levels = [] });
            foreach (var lower in LevelsThatComeWith(type, level))
                Discover(type, lower);
        }
        if (levels.Add(level))
            Count(type, level);
    }

    /// <summary>The lower levels that count as discovered together with this one: all levels of a generator, which often comes ready-made, and in
    /// other chains those that no generator makes.</summary>
    private static IEnumerable<int> LevelsThatComeWith(TokenType type, int level) =>
        Enumerable.Range(1, Math.Max(TokenHelper.IsParent(type) ? level : 1, TokensConfig.GetLowestMadeLevel(type)) - 1);

    private static void Count(TokenType type, int level)
    {
        if (CategoryOf(type) is not TokenCollectionType.None and var category && level <= TokensConfig.GetMaxLevel(type))
            Record.TokensNotifications[category] = GetNotificationCount(category) + (IsTokenRewardCollected(type, level) ? 0 : 1);
    }

    private static TokenCollectionType CategoryOf(TokenType type) => TokensConfig.FindLevelsConfig(type)?.CollectionType ?? TokenCollectionType.None;

    private static void Append<TKey>(Dictionary<TKey, List<int>> lists, TKey key, int value) where TKey : notnull =>
        lists[key] = [.. lists.GetValueOrDefault(key) ?? [], value];

    private static void OnRewardCollected()
    {
        Instance.Save();
        RewardCollected.Raise();
    }

    private static async Task CheckContent()
    {
        string[] icons =
        [
            .. CollectionsConfig.TokenCategoriesRewards.Select(static category => category.Icon.IconKey),
            .. Tiers.Select(static tier => KeyFormat.Replace("{0}", tier.ToString(CultureInfo.InvariantCulture))),
        ];
        var hasAll = true;
        foreach (var icon in icons)
            hasAll &= await IsOnDevice(icon);
        BackgroundContentDownloader.DownloadCompleted -= OnDownloadCompleted;
        if (!hasAll)
        {
            BackgroundContentDownloader.DownloadCompleted += OnDownloadCompleted;
            return;
        }
        _isContentDownloaded = true;
        BecameAvailable.Raise();
    }

    // Checks the icons again, since nobody else may ask before the player's next visit.
    private static void OnDownloadCompleted(ResourceLocation location) => IsAvailable();

    private static async Task<bool> IsOnDevice(string icon)
    {
        try
        {
            if (await Assets.DownloadManager.IsDownloaded(icon, Game.Running))
                return true;
            Assets.DownloadManager.BackgroundContentDownloader.Add(icon);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // The error is logged once, because the badges ask again and again.
            if (ReportedIcons.Add(icon))
                Log.Exception(e, $"Collections icon \"{icon}\"");
        }
        return false;
    }
}
