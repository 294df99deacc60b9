using Lumora.Data;
using Lumora.House;
using Lumora.Meta;

namespace Lumora;

/// <summary>A counter of the rewards that can be claimed in the album.</summary>
public sealed class CollectionsItemNotification : BaseItemNotification
{
    protected override void Subscribe()
    {
        CollectionsDataManager.RewardCollected += Recalculate;
        CollectionsDataManager.TokenNotificationsUpdated += Recalculate;
        CollectionsDataManager.BecameAvailable += Recalculate;
        HouseDataManager.PurchasedFurniture += (_, _, _, _, _) => Recalculate();
        FeaturesUnlockDataManager.FeatureUnlocked += feature =>
        {
            if (feature == FeatureNames.Collections)
                Recalculate();
        };
    }

    protected override void Recalculate() => Amount = CollectionsDataManager.GetNotificationsCount();
}
