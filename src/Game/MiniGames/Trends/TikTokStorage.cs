/*
 * Holds the configured tickets, pools and animations, and looks them up by text. A ticket names
 * its pool through PoolId, and a pool item names its video through TrendAnimKey and Variation,
 * which FindAnimationConfig takes as its two arguments. Each lookup scans an array and gives null
 * when nothing matches, so callers have to handle a broken reference.
 */
namespace Lumora.MiniGames;

/// <summary>The tickets of the trend game, and the pools of videos that they lead to.</summary>
public sealed class TikTokStorage : JsonSingletonConfigAsset<TikTokStorage>
{
    [Stored] private TikTokTicket[] _tickets = [];
    [Stored] private TikTokPoolConfig[] _poolConfigs = [];
    [Stored, KeepOnOverwrite] private TikTokAnimationConfig[] _animationConfigs = [];

    public static IReadOnlyList<TikTokTicket> Tickets => Instance._tickets;

    public static IReadOnlyList<TikTokAnimationConfig> AnimationConfigs => Instance._animationConfigs;

    public static TikTokTicket? FindTicket(string id) => Array.Find(Instance._tickets, ticket => ticket.ID == id);
    public static TikTokPoolConfig? FindPool(string poolId) => Array.Find(Instance._poolConfigs, pool => pool.ID == poolId);

    /// <summary>
    /// Only the first config with the trend is searched. A missing trend and a missing variation
    /// both give null.
    /// </summary>
    public static TikTokAnimationConfig.TikTokTrendVariation? FindAnimationConfig(string trend, string variation) =>
        Array.Find(Instance._animationConfigs, config => config.Trend == trend)?.Variations.FirstOrDefault(video => video.Animation == variation);
}

public sealed class TikTokTicket
{
    [Stored] private string _id = "", _poolId = "";

    public string ID => _id;
    public string PoolId => _poolId;
}

public sealed class TikTokPoolConfig
{
    [Stored] private string _id = "";
    [Stored] private TikTokPoolItem[] _correctItems = [], _incorrectItems = [];

    public string ID => _id;
    /// <summary>Withdrawn ones too.</summary>
    public IEnumerable<TikTokPoolItem> Items => _correctItems.Concat(_incorrectItems);
    /// <summary>The videos that match their trend, each the solution of one level.</summary>
    public TikTokPoolItem[] CorrectItems => Array.FindAll(_correctItems, static item => !TikTokReplacement.IsRemoved(item.Variation));

    public sealed class TikTokPoolItem
    {
        [Stored] private string _trend = "", _variation = "";

        public string TrendAnimKey => _trend;
        public string Variation => _variation;
        /// <summary>
        /// Slashes become dashes, so "dance/one" gives "dance-one". Variations that differ only in
        /// these two characters would share an id.
        /// </summary>
        public string Id => _variation.Replace('/', '-');
    }
}
