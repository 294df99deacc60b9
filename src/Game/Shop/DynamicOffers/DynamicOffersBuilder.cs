/*
 * Turns an offer's settings into the class that its type text names, matched exactly. An unknown
 * type throws, and DynamicOffersManager catches that and leaves the offer out.
 */
namespace Lumora.Shop;

public static class DynamicOffersBuilder
{
    public static BaseDynamicOffer GetOffer(DynamicOfferData data) => data.OfferType switch
    {
        "TypeToken" => new TaskTokenDynamicOffer(data),
        "TypeEnergy" => new EnergyDynamicOffer(data),
        "TypeBucks" => new BucksDynamicOffer(data),
        "TypeStars" => new StarsDynamicOffer(data),
        "TypePowerUp" => new PowerUpDynamicOffer(data),
        _ => throw new ArgumentException($"Unknown Dynamic offer Type {data.OfferType}"),
    };
}
