using Lumora.Data;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Offers bucks: a fixed sum, or what the room's cheapest task costs. It comes more often to a player who cannot pay that task.</summary>
public sealed class BucksDynamicOffer(DynamicOfferData data) : CurrencyDynamicOffer(data)
{
    private const int BucksAmountIndex = 0, MultiplierIndex = 1;

    public override Currency Currency => Currency.Bucks;
    public override RewardAdsPlacement AdsPlacement => RewardAdsPlacement.dynamic_offer_bucks;
    public override GamePlacement GamePlacement => GamePlacement.DynamicOffer_Bucks;

    private static int CheapestPinPrice => HouseStorage.GetRoomTasksPackData(RoomManager.CurrentRoom)?.GetCurrentPack()?.NotificationPrice is { } price and < int.MaxValue ? price : 0;

    protected override (int Count, int Price, int Weight) Calculate()
    {
        var pin = CheapestPinPrice;
        if ((Data.TextAt(BucksAmountIndex) == "CheapestPin" ? pin : Data.IntegerAt(BucksAmountIndex)) is not { } amount)
            return default;
        var multiplier = Data.DecimalAt(MultiplierIndex) ?? 1;
        // The price of a fixed sum follows the room too.
        var price = Data.IsPriceComputed ? multiplier * (DynamicOffersConfig.GlobalConfig.BucksToGemsMultiplier * pin) : Data.Price;
        return (10 * (int)MathF.Round(multiplier * amount / 10, MidpointRounding.ToEven), (int)MathF.Floor(price), WeightIf(PlayerDataManager.Bucks < pin));
    }
}
