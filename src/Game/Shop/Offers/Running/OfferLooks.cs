using Lumora.Heroine;
using Lumora.House;

namespace Lumora.Shop;

/// <summary>Looks in an offer are owned and worn from the write that keeps its other goods.</summary>
internal static class OfferLooks
{
    public static void Init()
    {
        PurchaseManager.PurchaseSucceeded += static (product, _) => Grant((product as OfferProduct)?.SkinSlots ?? []);
        PurchaseManager.UndeliveredFound += static goods => Grant(goods.SkinSlots);
    }

    private static void Grant(IReadOnlyList<BundleProduct.SkinSlot> looks)
    {
        if (looks.Count == 0)
            return;
        foreach (var look in looks)
            SkinDataManager.UseSkin(look.Category, SkinManager.GetId(look.Category, look.Id), source: null);
        SkinModificationBuilder.ResetCurrent();
        // A house that loads dresses her by itself.
        if (HouseManager.IsLoaded && HouseManager.Girl != null)
            HouseManager.Girl.SetSkin(SkinModificationBuilder.Current).Forget();
    }
}
