using Lumora.Data;
using Lumora.MiniGames;

namespace Lumora;

/// <summary>A counter that is 1 while the player holds a ticket for a trend video.</summary>
public sealed class TikTokItemNotification : BaseItemNotification
{
    protected override void Subscribe()
    {
        TikTokDataManager.TikTokTokensAmountChanged += Recalculate;
        FeaturesUnlockDataManager.FeatureUnlocked += feature =>
        {
            if (feature == FeatureNames.TikTok)
                Recalculate();
        };
    }

    // A ticket can come before the feature is open, when the main page has no button for it yet.
    protected override void Recalculate() => Amount = TikTokDataManager.IsAvailable && TikTokDataManager.HasTickets ? 1 : 0;
}
