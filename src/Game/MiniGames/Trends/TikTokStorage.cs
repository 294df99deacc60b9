namespace Lumora.MiniGames;

/// <summary>The tickets of the trend game, and the pools of videos that they lead to.</summary>
public sealed class TikTokStorage : JsonSingletonConfigAsset<TikTokStorage>
{
    [Stored] private TikTokTicket[] _tickets = [];
    [Stored] private TikTokPoolConfig[] _poolConfigs = [];

    public static TikTokTicket? FindTicket(string id) => Array.Find(Instance._tickets, ticket => ticket.ID == id);
    public static TikTokPoolConfig? FindPool(string poolId) => Array.Find(Instance._poolConfigs, pool => pool.ID == poolId);
}

public sealed class TikTokTicket
{
    [Stored] private string _id = "";

    public string ID => _id;
}

public sealed class TikTokPoolConfig
{
    [Stored] private string _id = "";
    [Stored] private TikTokPoolItem[] _correctItems = [];

    public string ID => _id;
    /// <summary>The videos that match their trend, each the solution of one level.</summary>
    public TikTokPoolItem[] CorrectItems => Array.FindAll(_correctItems, static item => !TikTokReplacement.IsRemoved(item.Variation));

    public sealed class TikTokPoolItem
    {
        [Stored] private string _variation = "";

        public string Variation => _variation;
        public string Id => _variation.Replace('/', '-');
    }
}
