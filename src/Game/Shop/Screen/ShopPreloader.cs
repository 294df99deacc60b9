namespace Lumora.Shop;

/// <summary>Loads the shop ahead of need. It has hundreds of objects and dozens of pictures, and no frame makes or draws more than a few.</summary>
public static class ShopPreloader
{
    /// <summary>The longest time for which the opening shop waits for its pictures, in seconds.</summary>
    private const float Patience = 0.5f;
    /// <summary>The pause between two steps of the preloading in seconds, since other preloaders are at work too.</summary>
    private const float Pause = 0.05f;
    private const string TemplateEnding = ".template.json";

    private static string[] Templates =>
    [
        "UI/Popup/ShopPopup", "Shop/RewardSlot", "Shop/BundleSlot",
        .. Resources.List("Shop/Categories").Where(static name => name.EndsWith(TemplateEnding)).Select(static name => name[..^TemplateEnding.Length]),
    ];

    /// <summary>Reads the shop's templates for a player who has the shop. It runs on any page, as the shop's button is on the board too.</summary>
    public static async Task WarmUp()
    {
        CodeWarmer.Prepare<ShopPopup>();
        await Resources.ReadAhead(Templates, NextSlice);
        await NextSlice();
        _ = ShopPool.Instance;

        static async Task NextSlice() => await Wait.Seconds(Pause, Game.Running);
    }

    /// <summary>Draws the pictures of all tabs on other threads, and waits for them a while.</summary>
    public static async Task DrawPictures(ShopPopup shop)
    {
        var pictures = shop.AllBelow<Image>(inactive: true).Select(static image => image.Sprite).OfType<Sprite>().Distinct().ToList();
        pictures.ForEach(static picture => picture.PrepareOnGpu());
        var end = Clock.RealTime + Patience;
        await Wait.Until(() => Clock.RealTime > end || !pictures.Exists(static picture => picture.IsOnItsWay), shop.Alive);
    }
}
