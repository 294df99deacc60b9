using Lumora.Localization;

namespace Lumora.MiniGames;

/// <summary>The settings of the trend game: its tickets, the pools of videos to which they lead, and the false trends.</summary>
public sealed class TikTokStorage : JsonSingletonConfigAsset<TikTokStorage>
{
    [Stored] private string[] _fakeTrends = [];
    /// <summary>The text keys of the false trends, in the same order. A trend without a key keeps its text.</summary>
    [Stored] private string[] _fakeTrendsKeys = [];
    [Stored] private TikTokTicket[] _tickets = [];
    [Stored] private TikTokPoolConfig[] _poolConfigs = [];
    [Stored, KeepOnOverwrite] private TikTokAnimationConfig[] _animationConfigs = [];

    /// <summary>The false trends, in the player's language.</summary>
    public static List<string> FakeTrends =>
        [.. Instance._fakeTrends.Select(static (text, i) => Instance._fakeTrendsKeys.AtIndex(i) is { Length: > 0 } key ? TextLocalization.GetTranslations(key) : text)];

    public static IReadOnlyList<TikTokTicket> Tickets => Instance._tickets;
    public static IReadOnlyList<TikTokPoolConfig> PoolConfigs => Instance._poolConfigs;
    public static IReadOnlyList<TikTokAnimationConfig> AnimationConfigs => Instance._animationConfigs;

    public static TikTokTicket? FindTicket(string id) => Array.Find(Instance._tickets, ticket => ticket.ID == id);
    public static TikTokPoolConfig? FindPool(string poolId) => Array.Find(Instance._poolConfigs, pool => pool.ID == poolId);

    public static TikTokAnimationConfig.TikTokTrendVariation? FindAnimationConfig(string trend, string variation) =>
        Array.Find(Instance._animationConfigs, config => config.Trend == trend)?.Variations.FirstOrDefault(video => video.Animation == variation);
}

public sealed class TikTokTicket
{
    [Stored] private string _id = "", _poolId = "";
    [Stored] private int _likesReward;

    public string ID => _id;
    public string PoolId => _poolId;
    /// <summary>How many likes the right answer earns.</summary>
    public int LikesReward => _likesReward;
}

/// <summary>A pool of videos for questions. Withdrawn videos are left out at each access, so later configurations count at once.</summary>
public sealed class TikTokPoolConfig
{
    [Stored] private string _id = "";
    [Stored] private TikTokPoolItem[] _correctItems = [], _incorrectItems = [];

    public string ID => _id;
    /// <summary>All videos of the pool, with the withdrawn ones.</summary>
    public IEnumerable<TikTokPoolItem> Items => _correctItems.Concat(_incorrectItems);
    /// <summary>The videos that match their trend. Each of them is the right answer to one question.</summary>
    public TikTokPoolItem[] CorrectItems => Array.FindAll(_correctItems, IsOffered);
    public TikTokPoolItem[] IncorrectItems => Array.FindAll(_incorrectItems, IsOffered);

    private static bool IsOffered(TikTokPoolItem item) => !TikTokReplacement.IsRemoved(item.Variation);

    public sealed class TikTokPoolItem
    {
        [Stored] private string _trend = "", _trendKey = "", _variation = "";

        /// <summary>The text on the label of the trend, in the player's language.</summary>
        public string Trend => _trendKey == "" ? _trend : TextLocalization.GetTranslations(_trendKey);
        public string TrendAnimKey => _trend;
        public string Variation => _variation;
        /// <summary>The id of the video in saves and reports.</summary>
        public string Id => _variation.Replace('/', '-');
    }
}
