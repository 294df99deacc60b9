namespace Lumora.MiniGames;

public static class TikTokManager
{
    public static event Action<TikTokTicket>? TicketGained;

    public static void GainTicket(TikTokTicket ticket)
    {
        TikTokDataManager.GainTicket(ticket.ID);
        TicketGained.Raise(ticket);
    }
}
