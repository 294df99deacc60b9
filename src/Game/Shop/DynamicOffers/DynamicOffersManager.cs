namespace Lumora.Shop;

/// <summary>Knows the offer that stands beside the orders. Nothing in the game makes one yet.</summary>
public static class DynamicOffersManager
{
    public static event Action? NewOfferAvailable, OfferExpired;

    public static BaseDynamicOffer? CurrentOffer { get; private set; }

    public static void Begin(BaseDynamicOffer offer)
    {
        CurrentOffer = offer;
        NewOfferAvailable.Raise();
    }

    public static void Expire()
    {
        CurrentOffer = null;
        OfferExpired.Raise();
    }
}
