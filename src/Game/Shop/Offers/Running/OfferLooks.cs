using Lumora.Heroine;
using Lumora.House;

namespace Lumora.Shop;

/// <summary>Gives the looks of a bought offer to the player and puts them on Nola, in the write that keeps the offer's other goods.</summary>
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
        // A house that is still loading dresses Nola by itself.
        if (HouseManager.IsLoaded && HouseManager.Girl != null)
            HouseManager.Girl.SetSkin(SkinModificationBuilder.Current).Forget();
    }
}
