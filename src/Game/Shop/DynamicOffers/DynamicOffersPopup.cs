namespace Lumora.Shop;

public sealed class DynamicOffersPopup : Popup, IComingView
{
    public new sealed class Param : ViewParam
    {
        public required BaseDynamicOffer Offer { get; init; }
    }
}
