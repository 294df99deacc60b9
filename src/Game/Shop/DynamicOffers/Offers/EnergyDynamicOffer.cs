using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Offers energy of the current board for a share of a refill's price. It does not come while refills are free.</summary>
public sealed class EnergyDynamicOffer(DynamicOfferData data) : CurrencyDynamicOffer(data)
{
    private const int EnergyEdgeIndex = 0, RewardCountIndex = 1;

    public override Currency Currency => GameContainer.Id == GameService.MainContainerId ? Currency.Energy : Currency.EventEnergy;
    public override RewardAdsPlacement AdsPlacement => RewardAdsPlacement.dynamic_offer_energy;
    public override GamePlacement GamePlacement => GamePlacement.DynamicOffer_Energy;

    protected override (int Count, int Price, int Weight) Calculate()
    {
        if (Data.IntegerAt(RewardCountIndex) is not { } count || Data.IntegerAt(EnergyEdgeIndex) is not { } edge)
            return default;
        var energy = GameContainer.MergeDataManager.EnergyController;
        return (count, (int)MathF.Ceiling(Data.Price * energy.EnergyPurchasePrice), WeightIf(energy.Amount < edge));
    }
}
