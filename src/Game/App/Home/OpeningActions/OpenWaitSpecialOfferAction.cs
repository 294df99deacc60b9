using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

/// <summary>Shows the running offers once in each run of the game, unless the player has already looked at them.</summary>
public sealed class OpenWaitSpecialOfferAction : IMainPageOpeningAction
{
    public bool IsActive => !OfferManager.DisabledPopupOffersOnMainPage && OfferManager.Count > 0 && !SpecialOfferPopup.IsFirstShown;

    public async Task Perform()
    {
        var offers = await OfferManager.GetDownloadedOffers();
        if (offers.Exists(static offer => offer.GameContainerId == GameService.MainContainerId))
            await PopupAsyncManager.OpenAndWaitClose<SpecialOfferPopup>(new SpecialOfferPopup.Param { Products = offers });
    }
}
