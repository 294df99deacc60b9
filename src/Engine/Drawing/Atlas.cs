using System.Diagnostics;
using System.Numerics;

namespace Engine;

/// <summary>
/// The textures, called pages, that hold the pictures of sprites. Each folder of a bundle has pages of its own. In a large window, coarse pictures
/// lie on pages of twice the size; their shares of the page stay the same, so nobody else notices. A large picture has a page for itself: it is drawn
/// only when it is shown, and no finer than the window shows it.
/// </summary>
internal sealed class Atlas
{
    /// <summary>The width of the screen in units, which tells how large a picture is shown.</summary>
    private const float ScreenUnits = 16;
    /// <summary>
    /// The greatest number of pixels for each unit of the world at which a window counts as small. The usual window on a full-HD monitor has 34.
    /// </summary>
    private const float SmallWindow = 35;
    /// <summary>The greatest number of pixels for each unit of the world at which a window counts as medium.</summary>
    private const float MediumWindow = 48;
    /// <summary>
    /// The usual side of a page in pixels. A folder's first pages are smaller, because the last one stays half empty. Those for things on the board
    /// are larger: they hold up to 49 pictures where others hold nine, and a draw call binds only eight pages.
    /// </summary>
    private const int PageSide = 1024;
    /// <summary>The side in pixels of the picture of a thing on the board.</summary>
    private const int ThingSize = 256;
    private const int FramesBetweenSweeps = 60;
    /// <summary>The seconds after which a picture that was drawn ahead and not used yet is compressed in memory.</summary>
    private const double SecondsUnpacked = 5;
    private static readonly TimeSpan UploadSlice = TimeSpan.FromMilliseconds(4);

    private readonly Dictionary<(object Bundle, bool Fine, float LeastDensity), List<AtlasPage>> _pages = [];
    /// <summary>The pictures that were drawn ahead, whose pixels may still wait to be put onto a page.</summary>
    private readonly HashSet<VectorPicture> _prepared = [];
    /// <summary>The pages that have not reached the GPU yet: those of large pictures that were prepared, and those that come back.</summary>
    private readonly List<AtlasPage> _coming = [];
    private readonly List<AtlasPage> _onGpu = [];
    private readonly List<PicturePixels> _unpacked = [];
    private readonly Errand _packing;

    public Atlas() => _packing = new(PackThem);

    public static Atlas Current => Game.Current.Part<Atlas>();

    public PictureBudget Budget { get; } = new();

    /// <summary>
    /// Empty pixels for the cells of pictures that come later. They are kept, because fresh memory from the system takes a millisecond.
    /// </summary>
    public byte[] EmptyPixels { get; } = new byte[4 * 300 * 300];

    /// <summary>The folders, with closing slashes, in which each subfolder has pages of its own.</summary>
    public HashSet<string> PackedApart { get; } = [];
    /// <summary>
    /// The folders of <see cref="PackedApart"/> whose pages only the game's code takes from the GPU, and never the <see cref="PictureBudget"/>.
    /// </summary>
    public HashSet<string> FreedByHand { get; } = [];

    /// <summary>
    /// The folders of scenes with close-ups. Their pictures keep all their detail and stay ready, because they are shown without warning.
    /// </summary>
    public HashSet<string> WithCloseUps { get; } = [];

    /// <summary>The folders of people whose heads no screen shows at more than half their size.</summary>
    public HashSet<string> WithSmallHeads { get; } = [];

    /// <summary>
    /// The number of pixels that are drawn for each of the picture's own pixels, along each side. People and things have enough detail for close-ups
    /// on a phone. All other pictures have as much as a small phone needs, and are drawn finer in a large window.
    /// </summary>
    public static float Density(VectorPicture picture)
    {
        var shown = Screen.Width / ScreenUnits;
        if (shown <= SmallWindow)
            return picture.LeastDensity;
        if (picture.IsFine || shown <= MediumWindow)
            return 1;
        return picture.IsLarge && shown <= 1.55f * picture.PixelsPerUnit ? 1.5f : 2;
    }

    /// <summary>The <see cref="Density"/> with which a picture is drawn in a small window.</summary>
    public float LeastDensityOf(VectorPicture picture)
    {
        if (picture.IsLarge)
            return SmallWindow <= 0.8f * picture.PixelsPerUnit && !IsBelow(WithCloseUps, picture.Name) ? 0.75f : 1;
        if (picture.PixelsPerUnit > 100 && IsBelow(WithSmallHeads, picture.Name) && !IsBelow(WithCloseUps, picture.Name))
            return 0.5f;
        return IsThing(picture) ? 0.75f : 1;
    }

    /// <summary>The folder part of a picture's address. Pictures with the same one share their pages.</summary>
    public string FolderOf(string address)
    {
        var start = PackedApart.Where(folder => address.StartsWith(folder, StringComparison.Ordinal)).Max(static folder => (int?)folder.Length) ?? 0;
        return address.IndexOf('/', start) is >= 0 and var end ? address[..end] : address;
    }

    public void Prepare(VectorPicture picture)
    {
        picture.Prepare(Density(picture));
        _prepared.Add(picture);
    }

    /// <summary>
    /// Starts to draw the pictures of a page. A large picture also goes to the GPU as soon as it is drawn, so that a whole room does not come in one
    /// frame.
    /// </summary>
    public void Prepare(AtlasPage page)
    {
        Budget.NotePrepared(page);
        if (page.First.IsLarge || page.WasLetGo)
            BringBack(page);
        else
            page.Prepare();
    }

    public void BringBack(AtlasPage page)
    {
        page.LastUsed = Clock.RealTime;
        page.Prepare();
        if (!page.IsWhole && !_coming.Contains(page))
            _coming.Add(page);
    }

    public bool IsComing(AtlasPage page) => _coming.Contains(page);

    /// <summary>Brings drawn pages to the GPU between two frames: at least one, and more while time is left.</summary>
    public void UploadAhead(Painter painter, IGpu gpu)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < _coming.Count && Stopwatch.GetElapsedTime(start) < UploadSlice; i++)
        {
            var page = _coming[i];
            if (page.IsBeingDrawn)
                continue;
            _coming.RemoveAt(i--);
            if (page.Handle != 0 || page.First.IsPrepared)
                page.Use(painter, gpu);
        }
    }

    public (AtlasPage Page, Vector4 Uv) Place(VectorPicture picture)
    {
        var key = (picture.Bundle, picture.IsFine, picture.LeastDensity);
        if (!_pages.TryGetValue(key, out var pages))
            _pages.Add(key, pages = []);

        var shared = picture.IsLarge ? [] : pages.FindAll(static page => !page.First.IsLarge);
        foreach (var page in shared)
            if (page.TryAdd(picture, out var uv))
                return (page, uv);
        var (width, height) = shared.Sum(static page => page.Width * page.Height) switch
        {
            _ when picture.IsLarge => (0, 0),
            _ when IsThing(picture) => (shared.Count == 0 ? PageSide : 2 * PageSide, shared.Count <= 1 ? PageSide : 2 * PageSide),
            < PageSide * PageSide / 2 => (PageSide / 2, PageSide / 2),
            < PageSide * PageSide * 2 => (PageSide, PageSide / 2),
            _ => (PageSide, PageSide),
        };
        // For a long strip, the page changes its shape and keeps its area.
        if (picture.CellWidth > width)
            height = Narrowed(width * height, picture.CellWidth);
        else if (picture.CellHeight > height)
            width = Narrowed(width * height, picture.CellHeight);
        var fresh = new AtlasPage(Math.Max(width, picture.CellWidth), Math.Max(height, picture.CellHeight))
        {
            Name = "Page",
            IsFreedByHand = IsBelow(FreedByHand, picture.Name),
            IsSlight = !picture.IsLarge && shared.Count == 0 && !IsThing(picture) && !IsBelow(PackedApart, picture.Name) && !IsDownloaded(picture.Bundle),
        };
        pages.Add(fresh);
        fresh.TryAdd(picture, out var place);
        return (fresh, place);

        static int Narrowed(int area, int length) => area / length / VectorPicture.Margin * VectorPicture.Margin;
    }

    /// <summary>Drops the prepared pixels of these pictures, and takes their pages from the GPU unless the next frames show them.</summary>
    public void Free(Predicate<VectorPicture> isMeant)
    {
        foreach (var picture in _prepared.Where(isMeant.Invoke))
            picture.DropPixels();
        foreach (var page in _pages.Values.SelectMany(static pages => pages).Where(page => isMeant(page.First)))
            page.FreedAt = Clock.Frame;
    }

    /// <summary>Takes those pages from the GPU that were freed or given back, as soon as nothing shows them any more.</summary>
    public void StepFrame()
    {
        foreach (var (key, pages) in _pages)
        {
            var gone = 0;
            foreach (var page in pages)
            {
                if (page.LastDrawn == Clock.Frame)
                    Budget.NoteShown(page);
                var isOver = IsGivenBack(key.Bundle) || page.IsAbandoned;
                if (page.Handle != 0 && page.LastDrawn < Clock.Frame - 1 && (isOver || page.LastDrawn <= page.FreedAt))
                    page.Vacate();
                if (isOver && page.Handle == 0)
                    gone++;
            }
            if (gone == pages.Count)
                _pages.Remove(key);
        }
        if (Clock.Frame % FramesBetweenSweeps != 0)
            return;
        Sweep();
        RenderTexture.DropIdle();
    }

    private void Sweep()
    {
        foreach (var pages in _pages.Values)
            foreach (var page in pages)
                if (page.Handle != 0)
                    _onGpu.Add(page);
        Budget.Enforce(_onGpu);
        _onGpu.Clear();

        var isDrawing = false;
        foreach (var picture in _prepared)
        {
            if (IsGivenBack(picture.Bundle))
                picture.DropPixels();
            if (!picture.IsPrepared)
                _prepared.Remove(picture);
            isDrawing |= picture.IsBeingDrawn;
        }
        if (isDrawing)
            return;
        PackWaitingPixels();
        NativeHeap.Trim();
    }

    /// <summary>
    /// Compresses pictures that were drawn ahead and have waited long, one after the other on one thread, since nobody waits for that. Those of
    /// scenes with close-ups are left alone, because they are needed without warning, and soon.
    /// </summary>
    private void PackWaitingPixels()
    {
        if (_packing.IsUnderWay)
            return;
        _unpacked.Clear();
        foreach (var picture in _prepared)
            if (picture.WaitingSince(Clock.RealTime - SecondsUnpacked) is { IsPacked: false } pixels && !IsBelow(WithCloseUps, picture.Name))
                _unpacked.Add(pixels);
        if (_unpacked.Count > 0)
            _packing.Run();
    }

    private void PackThem()
    {
        var buffer = new MemoryStream();
        foreach (var pixels in _unpacked)
            pixels.Pack(buffer);
    }

    public static bool IsBelow(HashSet<string> folders, string name)
    {
        foreach (var folder in folders)
            if (name.StartsWith(folder, StringComparison.Ordinal))
                return true;
        return false;
    }

    private static bool IsThing(VectorPicture picture) => picture is { IsFine: true, IsPainted: false, Size: { X: ThingSize, Y: ThingSize } };
    private static bool IsDownloaded(object bundle) => bundle is (AssetStore store, string) && store != Resources.Store;
    private static bool IsGivenBack(object bundle) => bundle is (AssetStore { IsGivenBack: true }, string);
}
