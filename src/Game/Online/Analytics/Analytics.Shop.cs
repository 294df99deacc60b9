using Lumora.Shop;

namespace Lumora.Online;

public static partial class Analytics
{
    private static bool _isDynamicOfferNew;

    /// <summary>The shop starts to open.</summary>
    public static void Shop(PurchaseReason reason) => Event("shop", reason.IsForced, 0, reason.Source, 0, 0, Context, "");

    /// <summary>Something that costs money has come on screen.</summary>
    public static void TrackIapOffer(string productId, PurchaseReason reason) => Event("iap_offer", reason.IsForced, 0, reason.Source, 0, 0, Context, productId);

    private static void OnDynamicOfferShowed()
    {
        if (!_isDynamicOfferNew || DynamicOffersManager.CurrentOffer is not { } offer)
            return;
        _isDynamicOfferNew = false;
        TrackEvent("dynamic_offer", offer.AdsPlacement.GetName(), Context);
    }
}
