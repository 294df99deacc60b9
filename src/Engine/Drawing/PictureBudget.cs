namespace Engine;

/// <summary>
/// Limits the memory that the pages of the <see cref="Atlas"/> take on the GPU. While they take more than the window is allowed, those that have been
/// of no use for longest leave. A page is of use when it is shown, when a renderer that is on would show it, and when the <see cref="PictureKeeper"/>
/// of an open screen knows it.
/// </summary>
internal sealed class PictureBudget
{
    public const double IdleSeconds = 8;
    /// <summary>The bytes that pages may take on the GPU in a window of any size.</summary>
    private const long BaseBytes = 40_000_000;
    /// <summary>
    /// The bytes that pages may take in addition for each pixel of the window. In all that is 94 MB in a window of 540 × 960, and 258 MB in one of
    /// twice its width.
    /// </summary>
    private const long BytesPerPixel = 105;

    /// <summary>The keepers of the open screens, the uppermost last.</summary>
    public List<PictureKeeper> Keepers { get; } = [];
    public bool HasLetGo { get; private set; }

    private static long Bytes => BaseBytes + BytesPerPixel * Screen.Width * Screen.Height;

    /// <summary>
    /// Notes that a frame has shown the page. The lowest open screen that knows the page owns it, so that a popup does not learn what lies below it.
    /// </summary>
    public void NoteShown(AtlasPage page)
    {
        (page.LastUsed, page.WasShown) = (Clock.RealTime, true);
        if (page.IsFreedByHand)
            return;
        PictureKeeper? owner = null;
        foreach (var keeper in Keepers)
            if (keeper.IsLearning && (owner = keeper).Keeps(page))
                break;
        owner?.Saw(page);
    }

    /// <summary>
    /// Notes that a picture on the page is prepared. A shared page is kept for the uppermost screen, because all its pictures would have to be drawn
    /// for one.
    /// </summary>
    public void NotePrepared(AtlasPage page)
    {
        page.LastUsed = Clock.RealTime;
        if (!page.First.IsLarge && !page.IsFreedByHand && Keepers is [.., var uppermost])
            uppermost.Expect(page);
    }

    /// <summary>Takes pages that are of no use from the GPU, until the others keep to the limit.</summary>
    /// <param name="pages">All pages on the GPU.</param>
    public void Enforce(List<AtlasPage> pages)
    {
        var excess = -Bytes;
        foreach (var page in pages)
            excess += page.Bytes;
        if (excess <= 0 && !HasLetGo)
            return;

        foreach (var renderer in Painter.Current.Renderers)
            if (!renderer.IsDestroyed && (renderer.Properties?.Picture ?? renderer.Picture) is AtlasPage page)
            {
                page.LastUsed = Clock.RealTime;
                if (page.WasLetGo)
                    Atlas.Current.BringBack(page);
            }
        Keepers.ForEach(static keeper => keeper.ExpectOwn());
        foreach (var page in pages)
            foreach (var keeper in Keepers)
                if (keeper.Keeps(page))
                    page.LastUsed = Clock.RealTime;

        while (excess > 0 && LongestIdle(pages) is { } idle)
        {
            excess -= idle.Bytes;
            idle.LetGo();
            HasLetGo = true;
        }
    }

    private static AtlasPage? LongestIdle(List<AtlasPage> pages)
    {
        var (longest, since) = ((AtlasPage?)null, Clock.RealTime - IdleSeconds);
        foreach (var page in pages)
            if (page is { Handle: not 0, IsFreedByHand: false, IsSlight: false } && page.LastUsed < since)
                (longest, since) = (page, page.LastUsed);
        return longest;
    }
}
