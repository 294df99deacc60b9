using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

/// <summary>A counter that is 1 while the shop has a free token in its sale, or something free in a category with fixed slots.</summary>
public sealed class FreeTokenSaleNotification : BaseItemNotification
{
    private static bool IsAnyOnSaleForNothing => ShopDataManager.IsSaleAvailable && ShopDataManager.IsSoldHere(ShopCategoryType.Tokens)
        && ShopDataManager.TokensCategorySaveData.TryGetValue(GameService.CurrentGameContainer.Id, out var sale) && sale.SlotDatas.Exists(static slot => slot is { Price: 0, IsEmpty: false });

    protected override void Subscribe()
    {
        ShopDataManager.TokensCategoryUpdated += Recalculate;
        ShopDataManager.TokenItemPurchased += Recalculate;
        ShopDataManager.SpecialItemPurchased += Recalculate;
        BasePopup.OpenStart += _ => Recalculate();
        GameService.NewCurrentContainerSet += Recalculate;
    }

    protected override void Recalculate() => Amount = IsAnyOnSaleForNothing || ShopDataManager.IsAnyFreeRewardsAvailable() ? 1 : 0;
}
