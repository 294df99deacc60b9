namespace Lumora.Shop;

/// <summary>Once a run, for a player whom the box has already met after an interstitial, and only while no other offer is live.</summary>
public sealed class NoAdsOfferAction : IMainPageOpeningAction
{
    public bool IsActive => NoAdsManager.IsAvailable && NoAdsManager.FirstInterShown && !NoAdsMessageBox.IsFirstShown
        && !OfferManager.DisabledPopupOffersOnMainPage && OfferManager.Count == 0;

    public Task Perform() => NoAdsManager.ShowOffer(afterInter: false);
}
