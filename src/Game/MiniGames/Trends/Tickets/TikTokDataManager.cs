using Lumora.Data;

namespace Lumora.MiniGames;

/// <summary>Stores the tickets of the trend game, and for each pool of videos how far the player has come.</summary>
public sealed class TikTokDataManager : SingletonCloudSavableDataManager<TikTokDataManager, TikTokData>
{
    /// <summary>Raised when a ticket has been gained or spent.</summary>
    public static event Action? TikTokTokensAmountChanged;
    /// <summary>Raised when all right videos of a pool have been found, and again at each further video of that pool.</summary>
    public static event Action<TikTokPoolConfig>? PoolCompleted;

    public static bool IsAvailable => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.TikTok);
    public static IReadOnlyList<string> Tickets => Instance.Data.Tickets;
    public static bool HasTickets => Tickets.Count > 0;
    /// <summary>The id of the oldest ticket, or an empty text.</summary>
    public static string Ticket => HasTickets ? Tickets[0] : "";

    public static void GainTicket(string ticketId)
    {
        Instance.Data.Tickets.Add(ticketId);
        OnTicketsChanged();
    }

    public static void SpendTicket(string ticketId)
    {
        if (!HasTickets)
            return;
        Instance.Data.Tickets.Remove(ticketId);
        OnTicketsChanged();
    }

    /// <summary>Drops all tickets that the settings no longer know, without raising an event.</summary>
    public static void RemoveNotExistedTickets()
    {
        if (Instance.Data.Tickets.RemoveAll(static id => TikTokStorage.FindTicket(id) is null) > 0)
            Instance.Save();
    }

    public static TikTokPoolData GetPoolData(string poolId) => Instance.Data.PoolDatas.TryGetValue(poolId, out var data) ? data : Instance.Data.PoolDatas[poolId] = new();
    public static string? GetLastViewedId(string poolId) => GetPoolData(poolId).LastViewedId;
    public static HashSet<string> GetCompletedIds(string poolId) => GetPoolData(poolId).CompletedTicTokIds;

    public static void SetLastViewed(string poolId, string videoId)
    {
        GetPoolData(poolId).LastViewedId = videoId;
        Instance.Save();
    }

    public static void SetCompleted(string poolId, string videoId)
    {
        var completed = GetCompletedIds(poolId);
        completed.Add(videoId);
        Instance.Save();
        if (TikTokStorage.FindPool(poolId) is { } pool && pool.CorrectItems.All(video => completed.Contains(video.Id)))
            PoolCompleted.Raise(pool);
    }

    private static void OnTicketsChanged()
    {
        Instance.Save();
        TikTokTokensAmountChanged.Raise();
    }
}
