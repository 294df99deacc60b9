namespace Lumora.MiniGames;

/// <summary>Gives and spends the tickets of the trend game, and starts the game.</summary>
public static class TikTokManager
{
    public static event Action<TikTokTicket>? TicketGained;
    public static event Action<TikTokTicket>? TicketSpended;

    /// <summary>Drops outdated tickets. Called at the start of the game, and after each later remote configuration.</summary>
    public static void Init() => TikTokDataManager.RemoveNotExistedTickets();

    /// <summary>Starts the trend game with the next question. False if there is none.</summary>
    public static bool TryRunTiktok()
    {
        if (!TikTokDataManager.HasTickets || TikTokLevelModelGenerator.GenerateNext() is not { } level)
            return false;
        TikTokGameController.RunLevel(level, unload: false);
        return true;
    }

    public static void GainTicket(string ticketId)
    {
        if (TikTokStorage.FindTicket(ticketId) is not { } ticket)
        {
            Log.Error($"TicTok not found for ticket [{ticketId}]");
            return;
        }
        TikTokDataManager.GainTicket(ticketId);
        TicketGained.Raise(ticket);
    }

    public static void Spend(TikTokTicket ticket)
    {
        TikTokDataManager.SpendTicket(ticket.ID);
        TicketSpended.Raise(ticket);
    }

    /// <summary>The id of the video about which the ticket's pool has last asked, or null.</summary>
    public static string? GetLastViewedId(this TikTokTicket ticket) => TikTokDataManager.GetLastViewedId(ticket.PoolId);
    public static void SetLastViewed(this TikTokTicket ticket, string videoId) => TikTokDataManager.SetLastViewed(ticket.PoolId, videoId);
    public static void SetCompleted(this TikTokTicket ticket, string videoId) => TikTokDataManager.SetCompleted(ticket.PoolId, videoId);
}
