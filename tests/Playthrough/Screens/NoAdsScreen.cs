/*
 * Unlocks the offer, points the saved data at the last product with the present time as its
 * appearance, and pictures the box.
 */
using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>The offer to remove ads for money. The player leaves it.</summary>
public sealed class NoAdsScreen : KnownScreen<NoAdsMessageBox>
{
    public override async Task Show(Tour tour)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        (NoAdsManager.Instance.Data.CurrentOfferIndex, NoAdsManager.Instance.Data.OfferAppearanceTime) = (PurchaseConfig.NoAdsProducts.Count - 1, Clock.Now);
        // Not awaited, so that the picture can be taken while the offer is open.
        NoAdsManager.ShowOffer(afterInter: false).Forget();
        await tour.Picture<NoAdsMessageBox>();
    }
}
