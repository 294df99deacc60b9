/*
 * Records gained tickets and opens the trend game's page, which needs both a held ticket and an
 * existing TikTokPage.
 */
namespace Lumora.MiniGames;

public static class TikTokManager
{
    public static event Action<TikTokTicket>? TicketGained;

    /// <summary>False when there is nothing to play.</summary>
    public static bool TryRunTiktok()
    {
        if (!TikTokDataManager.HasTickets || !Views.Exists<TikTokPage>())
            return false;
        TransitionManager.OpenPage<TikTokPage>();
        return true;
    }

    public static void GainTicket(string ticketId)
    {
        if (TikTokStorage.FindTicket(ticketId) is not { } ticket)
        {
            Log.Error($"TicTok not found for ticket [{ticketId}]");
            return;
        }
        // The ticket is recorded before the event is raised, so handlers run after the data has
        // changed.
        TikTokDataManager.GainTicket(ticketId);
        TicketGained.Raise(ticket);
    }
}
