namespace Lumora.Shop;

/// <summary>The shop has hundreds of objects and dozens of pictures. No frame makes or draws more than a few of them.</summary>
public static class ShopPreloader
{
    /// <summary>Seconds for which an opening waits for its pictures at most.</summary>
    private const float Patience = 0.5f;

    /// <summary>The smaller first: each of the later ones is made of them.</summary>
    private static readonly string[] Templates =
    [
        "Shop/PackCard", "Shop/PackRow", "Shop/TokenCard", "Shop/LimitedCard", "Shop/BundleCard", "Shop/BundleSlot",
        "Shop/Categories/Gems", "Shop/Categories/Bucks", "Shop/Categories/Bundles", "Shop/Categories/Energy", "Shop/Categories/Boosters", "Shop/Categories/Sale", "UI/Popup/ShopPopup",
    ];

    /// <summary>For a player who has the shop, while the main page rests.</summary>
    public static async Task WarmUp(Func<Task> nextSlice)
    {
        if (!ShopDataManager.IsShopPopupAvailable)
            return;
        CodeWarmer.Prepare<ShopPopup>();
        foreach (var template in Templates)
        {
            await nextSlice();
            Resources.Load<SceneObject>(template);
        }
    }

    /// <summary>On other threads, for all tabs.</summary>
    public static async Task DrawPictures(ShopPopup shop)
    {
        var pictures = shop.AllBelow<Image>(inactive: true).Select(static image => image.Sprite).OfType<Sprite>().Distinct().ToList();
        pictures.ForEach(static picture => picture.PrepareOnGpu());
        var end = Clock.RealTime + Patience;
        await Wait.Until(() => Clock.RealTime > end || !pictures.Exists(static picture => picture.IsOnItsWay), shop.Alive);
    }
}
