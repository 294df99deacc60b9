using Lumora.MiniGames;

namespace Lumora;

/// <summary>1 while the player holds a ticket for a trend.</summary>
public sealed class TikTokItemNotification : BaseItemNotification
{
    protected override void Subscribe() => TikTokDataManager.TikTokTokensAmountChanged += Recalculate;
    protected override void Recalculate() => Amount = TikTokDataManager.HasTickets ? 1 : 0;
}
