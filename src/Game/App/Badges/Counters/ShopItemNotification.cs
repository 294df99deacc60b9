using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

/// <summary>A counter that is 1 while the shop has a free pack, or something free in a category with fixed slots.</summary>
public sealed class ShopItemNotification : BaseItemNotification
{
    protected override void Subscribe()
    {
        FreePackController.TimerElapsed += _ => Recalculate();
        FreePackController.TimerStarted += _ => Recalculate();
        FreePacksManager.Inited += Recalculate;
        LimitedTokenShopItem.Purchased += Recalculate;
        BasePage.OpenStart += _ => Recalculate();
        GameService.NewCurrentContainerSet += Recalculate;
        BasePopup.CloseComplete += _ => Recalculate();
        FeaturesUnlockDataManager.FeatureUnlocked += _ => Recalculate();
    }

    protected override void Recalculate() => Amount = FreePacksManager.IsAnyFreeItemAvailable || ShopDataManager.IsAnyFreeRewardsAvailable() ? 1 : 0;
}
