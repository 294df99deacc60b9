namespace Lumora.Shop;

/// <summary>The shop has hundreds of objects and dozens of pictures. No frame makes or draws more than a few of them.</summary>
public static class ShopPreloader
{
    /// <summary>Seconds for which an opening waits for its pictures at most.</summary>
    private const float Patience = 0.5f;
    /// <summary>Between two slices: the other preloaders are at work too.</summary>
    private const float Pause = 0.05f;
    private const string TemplateEnding = ".template.json";

    private static string[] Templates =>
    [
        "UI/Popup/ShopPopup", "Shop/RewardSlot", "Shop/BundleSlot",
        .. Resources.List("Shop/Categories").Where(static name => name.EndsWith(TemplateEnding)).Select(static name => name[..^TemplateEnding.Length]),
    ];

    /// <summary>For a player who has the shop. On any page, as its button is on the board too.</summary>
    public static async Task WarmUp()
    {
        CodeWarmer.Prepare<ShopPopup>();
        await Resources.ReadAhead(Templates, NextSlice);
        await NextSlice();
        _ = ShopPool.Instance;

        static async Task NextSlice() => await Wait.Seconds(Pause, Game.Running);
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
