using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The running offer, in the place of the invitation to the room.</summary>
public sealed class DynamicOfferNotificationView : BaseMetaMergeNotification
{
    public const string PoolKey = "DynamicOfferNotificationView";

    public DynamicOfferNotificationView() => Type = MetaMergeNotificationView.NotificationType.DynamicOffer;

    public BaseDynamicOffer? Offer { get; private set; }

    public void InitData() => Offer = DynamicOffersManager.CurrentOffer;
    public void DisposeData() => Offer = null;
}
