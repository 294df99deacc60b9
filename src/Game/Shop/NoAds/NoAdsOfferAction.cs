namespace Lumora.Shop;

/// <summary>Offers the end of ads on the main page, once a run of the game, to players who have seen the box. No other offer may run.</summary>
public sealed class NoAdsOfferAction : IMainPageOpeningAction
{
    public bool IsActive => NoAdsManager.IsAvailable && NoAdsManager.FirstInterShown && !NoAdsMessageBox.IsFirstShown
        && !OfferManager.DisabledPopupOffersOnMainPage && OfferManager.Count == 0;

    public Task Perform() => NoAdsManager.ShowOffer(afterInter: false);
}
