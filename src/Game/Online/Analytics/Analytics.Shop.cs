using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Online;

// Reports of what is offered for money or a video, and of the results.
public static partial class Analytics
{
    private static bool _shouldSendDynamicOfferViewShowed;

    /// <summary>Reports that the shop opens.</summary>
    public static void Shop(PurchaseReason reason) => TrackIap("shop", "", reason);

    /// <summary>Reports that the game shows the player an offer for real money.</summary>
    public static void TrackIapOffer(string productId, PurchaseReason reason) => TrackIap("iap_offer", productId, reason);

    public static void TrackIapAttempt(Product product, PurchaseReason reason) => TrackIap("iap_attempt", product.Id, reason);
    public static void TrackIapResult(Product product, PurchaseResult result, PurchaseReason reason) => TrackIap("iap_result", product.Id, reason, ResultCode(result.Error));

    private static void TrackIap(string name, string productId, PurchaseReason reason, int result = 0) =>
        Send(() => Event(name, reason.IsForced, result, reason.Source, 0, 0, Context, productId));

    /// <summary>
    /// Returns the number that stands for a purchase's result: 1 bought, 0 cancelled or not delivered yet,
    /// 2 failed without a network, 3 failed otherwise.
    /// </summary>
    private static int ResultCode(PurchaseError error) => error switch
    {
        PurchaseError.None => 1,
        PurchaseError.UserCancelled or PurchaseError.PaymentInterrupted => 0,
        _ => Device.IsOnline ? 3 : 2,
    };

    private static void PurchaseManagerOnPurchaseCompleted(Product product, PurchaseResult result, PurchaseReason reason)
    {
        TrackIapResult(product, result, reason);
        // The milestones count how often the player was ready to pay, including purchases that failed.
        AnalyticsDataManager.OnInAppTaken();
    }

    // Reports a new offer the first time it is shown.
    private static void OnOfferShowed()
    {
        if (!_shouldSendDynamicOfferViewShowed || DynamicOffersManager.CurrentOffer is not { } offer)
            return;
        _shouldSendDynamicOfferViewShowed = false;
        Send(() => TrackEvent("dynamic_offer", offer.AdsPlacement.GetName(), Context));
    }
}
