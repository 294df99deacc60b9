namespace Lumora.MiniGames;

public static class TikTokManager
{
    public static event Action<TikTokTicket>? TicketGained;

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
}
