using System.Numerics;

namespace Engine;

/// <summary>A picture, or a part of one, with what is needed to place it. It comes from an SVG file or from pixels.</summary>
public sealed class Sprite : EngineObject
{
    private static readonly int[] Quad = [0, 1, 2, 0, 2, 3];

    private readonly VectorPicture? _drawing;
    private Texture? _texture;
    private Vector4 _outerUv;

    /// <summary>Makes one sprite of a whole texture, for pictures made while the game runs. The pivot is in pixels.</summary>
    public Sprite(Texture texture, float pixelsPerUnit = 100, Vector2? pivot = null)
    {
        (_texture, Name) = (texture, texture.Name);
        _outerUv = new(0, 0, 1, 1);
        PixelsPerUnit = pixelsPerUnit;
        Size = new(texture.Width, texture.Height);
        Pivot = pivot ?? Size / 2;
    }

    internal Sprite(VectorPicture drawing)
    {
        _drawing = drawing;
        Name = drawing.Name;
        (Size, PixelsPerUnit, Pivot, Border, Padding) = (drawing.Size, drawing.PixelsPerUnit, drawing.Pivot, drawing.Border, drawing.Padding);
    }

    /// <summary>
    /// The texture that holds the picture. Asking for it places the picture on a page of the atlas. Until then a loaded sprite is only its measures.
    /// </summary>
    public Texture Texture => Placed._texture!;
    /// <summary>The size in the picture's own pixels, with its transparent margins.</summary>
    public Vector2 Size { get; }
    public float PixelsPerUnit { get; }
    /// <summary>The pivot in pixels from the lower left corner.</summary>
    public Vector2 Pivot { get; }
    /// <summary>The left, bottom, right and top border in pixels, which a nine-slice keeps unstretched.</summary>
    public Vector4 Border { get; init; }
    /// <summary>The left, bottom, right and top margin in pixels that was transparent and has been cut away.</summary>
    public Vector4 Padding { get; }
    /// <summary>The left, bottom, right and top edge of the picture in its texture, without the padding.</summary>
    public Vector4 OuterUv => Placed._outerUv;

    /// <summary>The left, bottom, right and top edge, in the texture, of the part inside the border.</summary>
    public Vector4 InnerUv
    {
        get
        {
            var (outer, drawn) = (OuterUv, DrawnSize);
            Vector2 pixel = new((outer.Z - outer.X) / drawn.X, (outer.W - outer.Y) / drawn.Y);
            var inset = Vector4.Max(Vector4.Zero, Border - Padding);
            return new(outer.X + inset.X * pixel.X, outer.Y + inset.Y * pixel.Y, outer.Z - inset.Z * pixel.X, outer.W - inset.W * pixel.Y);
        }
    }

    /// <summary>Whether the texture holds other pictures too, so that it cannot repeat.</summary>
    public bool IsPacked => _drawing is not null;
    /// <summary>Whether the picture was prepared and is not ready yet, so that a frame which showed it now would have to wait.</summary>
    public bool IsBeingDrawn => _drawing is { IsBeingDrawn: true } || _texture is AtlasPage { IsBeingDrawn: true };
    /// <summary>Whether the picture has not reached the GPU yet after <see cref="PrepareOnGpu"/>.</summary>
    public bool IsOnItsWay => IsBeingDrawn || (_texture is AtlasPage page && Atlas.Current.IsComing(page));
    /// <summary>Whether the picture has a texture of its own, so that no frame which shows other pictures waits for it.</summary>
    public bool IsLarge => _drawing is null or { IsLarge: true };
    /// <summary>The box around the sprite, in units around the pivot.</summary>
    public Bounds Bounds => new(new((Size / 2 - Pivot) / PixelsPerUnit, 0), new(Size / PixelsPerUnit, 0));

    /// <summary>The corners without the padding, in units around the pivot, from the lower left one clockwise.</summary>
    public IReadOnlyList<Vector2> Vertices => field ??= MakeVertices();

    public IReadOnlyList<Vector2> Uvs
    {
        get
        {
            var uv = OuterUv;
            return field ??= [new(uv.X, uv.Y), new(uv.X, uv.W), new(uv.Z, uv.W), new(uv.Z, uv.Y)];
        }
    }

    public IReadOnlyList<int> Triangles => Quad;

    internal VectorPicture? Vector => _drawing;
    /// <summary>The page of the atlas that holds the picture. Null until the picture has been placed.</summary>
    internal AtlasPage? Page => _texture as AtlasPage;

    private Vector2 DrawnSize => Size - new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);

    private Sprite Placed
    {
        get
        {
            if (_texture is null)
                (_texture, _outerUv) = Atlas.Current.Place(_drawing!);
            return this;
        }
    }

    /// <summary>
    /// Draws the pictures on other threads, so that the screen which needs them next appears without a pause. Missing sprites are left out.
    /// </summary>
    public static void Prepare(params IEnumerable<string> paths)
    {
        foreach (var path in paths)
            Resources.Load<Sprite>(path)?.Prepare();
    }

    /// <summary>
    /// Reads a shipped picture without drawing it. One that is put together from many drawings is read in portions, and <paramref name="nextSlice"/>
    /// is awaited before each.
    /// </summary>
    public static async Task ReadAhead(string path, Func<Task> nextSlice)
    {
        const int PiecesInASlice = 25;
        foreach (var some in (await Still.PiecesOf(path)).Chunk(PiecesInASlice).Append([path]))
        {
            await nextSlice();
            foreach (var piece in some)
                Resources.Load<Sprite>(piece);
        }
    }

    /// <summary>
    /// Draws the pictures on other threads. The task ends when no frame has to wait for them any more, and after five seconds at the latest.
    /// </summary>
    public static Task Drawn(IEnumerable<Sprite> pictures, CancellationToken token)
    {
        const double LongestWait = 5;
        Sprite[] all = [.. pictures];
        foreach (var picture in all)
            picture.Prepare();
        var end = Clock.RealTime + LongestWait;
        return IsDone() ? Task.CompletedTask : Wait.Until(() => IsDone() || Clock.RealTime > end, token);

        bool IsDone() => !Array.Exists(all, static picture => picture.IsBeingDrawn);
    }

    public void Prepare()
    {
        if (_drawing is null || Painter.Current.Gpu is null)
            return;
        if ((_drawing.IsLarge ? Texture : _texture) is AtlasPage page)
            Atlas.Current.Prepare(page);
        else
            Atlas.Current.Prepare(_drawing);
    }

    /// <summary>
    /// Draws the picture and brings it to the GPU before it is shown, for a screen whose many pictures would otherwise all come in its first frame.
    /// </summary>
    public void PrepareOnGpu()
    {
        if (_drawing is not null && Painter.Current.Gpu is not null && Texture is AtlasPage page)
            Atlas.Current.BringBack(page);
    }

    /// <summary>Brings the picture to the GPU at once and keeps it there. For what any screen may show without warning.</summary>
    public void PrepareForGood()
    {
        PrepareOnGpu();
        if (Texture is AtlasPage page)
            page.IsFreedByHand = true;
    }

    /// <summary>
    /// Gives the pictures of each folder below these textures of their own, so that the memory of one folder can be freed by itself. Call it before
    /// the first scene.
    /// </summary>
    public static void PackApart(params IEnumerable<string> folders) => Atlas.Current.PackedApart.UnionWith(folders.Select(static folder => folder + "/"));

    /// <summary>
    /// Gives the pictures of each folder below these textures of their own, as <see cref="PackApart"/> does. Only <see cref="Free(string[])"/> takes
    /// them from the GPU, however long they are not shown.
    /// </summary>
    public static void PackApartUntilFreed(params string[] folders)
    {
        PackApart(folders);
        Atlas.Current.FreedByHand.UnionWith(folders.Select(static folder => folder + "/"));
    }

    /// <summary>
    /// Names the folders of scenes that have close-ups and show their pictures without warning. In a small window, all other large pictures are drawn
    /// only as finely as it shows them.
    /// </summary>
    public static void ExpectCloseUps(params IEnumerable<string> folders) => Atlas.Current.WithCloseUps.UnionWith(folders.Select(static folder => folder + "/"));

    /// <summary>
    /// Names the folders of people whose heads are drawn smaller in a small window, because no screen shows even half of their pixels there. People
    /// of whom close-ups are expected are left out.
    /// </summary>
    public static void ExpectSmallHeads(params IEnumerable<string> folders) => Atlas.Current.WithSmallHeads.UnionWith(folders.Select(static folder => folder + "/"));

    /// <summary>
    /// Gives back the memory of the pictures below these folders, unless they are still shown. The sprites stay, and are drawn again when they are
    /// prepared or shown.
    /// </summary>
    public static void Free(params string[] folders) => Atlas.Current.Free(picture => folders.Any(folder => picture.Name.StartsWith(folder + "/", StringComparison.Ordinal)));

    /// <summary>Gives back the memory of this picture if it is a large one, unless it is still shown.</summary>
    public void Free() => Atlas.Current.Free(picture => picture == _drawing && picture.IsLarge);

    /// <summary>
    /// Starts to draw a picture that is needed at once, and leaves it out of the next few frames until it is ready, so that they need not wait. It
    /// suits pictures that come in with a motion.
    /// </summary>
    public void PrepareWithoutWaiting()
    {
        const int MostFramesLate = 8;
        Prepare();
        if (_drawing is { WasDrawn: false })
            _drawing.DueFrame = Clock.Frame + MostFramesLate;
    }

    /// <summary>
    /// Reads the measures of an SVG file. Sprites of one store and folder share pages and leave the GPU together. A picture that repeats gets a
    /// texture of its own.
    /// </summary>
    internal static Sprite FromSvg(AssetFile file)
    {
        var drawing = Drawing(file);
        return drawing.Repeats ? new(drawing.ToTexture(), drawing.PixelsPerUnit, drawing.Pivot) { Border = drawing.Border } : new(drawing);
    }

    /// <summary>Draws an SVG file into a texture of its own, for shaders that want one without neighbours.</summary>
    internal static Texture TextureFromSvg(AssetFile file) => Drawing(file).ToTexture();

    /// <summary>Draws the picture onto a canvas, in its own pixels from the upper left. Returns false for a sprite that has no drawing.</summary>
    internal bool Paint(SkiaSharp.SKCanvas canvas) => _drawing?.Paint(canvas) == true;

    /// <summary>Reads a PNG or JPEG file. One that cannot be read shows the placeholder.</summary>
    internal static Sprite FromImage(AssetFile file) =>
        Texture.FromImage(file.Bytes) is { } texture ? new(texture) : FromSvg(file);

    protected override void Release() => (_texture as AtlasPage)?.Leave();

    internal static object BundleOf(AssetFile file) => (file.Store, Atlas.Current.FolderOf(file.Address));

    private static VectorPicture Drawing(AssetFile file)
    {
        var drawing = VectorPicture.Read(file.Name, file.Bytes, BundleOf(file), file.Store == Resources.Store ? file.Store : null);
        drawing.LeastDensity = Atlas.Current.LeastDensityOf(drawing);
        return drawing;
    }

    private Vector2[] MakeVertices()
    {
        var min = (new Vector2(Padding.X, Padding.Y) - Pivot) / PixelsPerUnit;
        var max = (Size - new Vector2(Padding.Z, Padding.W) - Pivot) / PixelsPerUnit;
        return [min, new(min.X, max.Y), max, new(max.X, min.Y)];
    }
}
