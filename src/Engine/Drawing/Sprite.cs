using System.Numerics;

namespace Engine;

/// <summary>A picture, or a part of one, with what is needed to place it. Comes from an SVG file or from pixels.</summary>
public sealed class Sprite : EngineObject
{
    private static readonly int[] Quad = [0, 1, 2, 0, 2, 3];

    private readonly VectorPicture? _drawing;
    private Texture? _texture;
    private Vector4 _outerUv;

    /// <summary>The whole texture as one sprite, for pictures made while the game runs. The pivot is in pixels.</summary>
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

    /// <summary>Asking for it brings the picture onto a page; until then a loaded sprite is only its measures.</summary>
    public Texture Texture => Placed._texture!;
    /// <summary>Size in the picture's own pixels, transparent margins included.</summary>
    public Vector2 Size { get; }
    public float PixelsPerUnit { get; }
    /// <summary>In pixels from the lower left corner.</summary>
    public Vector2 Pivot { get; }
    /// <summary>Left, bottom, right, top in pixels: what a nine-slice keeps unstretched.</summary>
    public Vector4 Border { get; init; }
    /// <summary>Left, bottom, right, top in pixels: transparent margins that were cut away.</summary>
    public Vector4 Padding { get; }
    /// <summary>Left, bottom, right, top of the picture in its texture, without the padding.</summary>
    public Vector4 OuterUv => Placed._outerUv;

    /// <summary>The same for the part inside the border.</summary>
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
    /// <summary>It has been prepared, and a frame that showed it now would have to wait.</summary>
    public bool IsBeingDrawn => _drawing is { IsBeingDrawn: true } || _texture is AtlasPage { IsBeingDrawn: true };
    /// <summary>After <see cref="PrepareOnGpu"/>, until it is there.</summary>
    public bool IsOnItsWay => IsBeingDrawn || (_texture is AtlasPage page && Atlas.Current.IsComing(page));
    /// <summary>It has a texture of its own, so no frame that shows other pictures waits for it.</summary>
    public bool IsLarge => _drawing is null or { IsLarge: true };
    /// <summary>In units around the pivot.</summary>
    public Bounds Bounds => new(new((Size / 2 - Pivot) / PixelsPerUnit, 0), new(Size / PixelsPerUnit, 0));

    /// <summary>In units around the pivot, from the lower left corner clockwise, without the padding.</summary>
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
    /// <summary>None until it has been placed.</summary>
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
    /// Draws the pictures on other threads, so that the screen that needs them next appears without a pause. Sprites
    /// that are missing are left out.
    /// </summary>
    public static void Prepare(params IEnumerable<string> paths)
    {
        foreach (var path in paths)
            Resources.Load<Sprite>(path)?.Prepare();
    }

    /// <summary>Reads a shipped picture without drawing it. A still can have hundreds of pieces, which take several slices.</summary>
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

    public void Prepare()
    {
        if (_drawing is null || Painter.Current.Gpu is null)
            return;
        if ((_drawing.IsLarge ? Texture : _texture) is AtlasPage page)
            Atlas.Current.Prepare(page);
        else
            Atlas.Current.Prepare(_drawing);
    }

    /// <summary>For a screen with several pages of its own: they reach the GPU in the frames before it opens, not all in its first.</summary>
    public void PrepareOnGpu()
    {
        if (_drawing is not null && Painter.Current.Gpu is not null && Texture is AtlasPage page)
            Atlas.Current.BringBack(page);
    }

    /// <summary>For what any screen may show without warning: it goes to the GPU at once, and the budget never takes it away.</summary>
    public void PrepareForGood()
    {
        PrepareOnGpu();
        if (Texture is AtlasPage page)
            page.IsFreedByHand = true;
    }

    /// <summary>From now on each folder below these has pages of its own, so that it can leave the GPU alone. Call it before the first scene.</summary>
    public static void PackApart(params IEnumerable<string> folders) => Atlas.Current.PackedApart.UnionWith(folders.Select(static folder => folder + "/"));

    /// <summary>The same for folders that only <see cref="Free(string[])"/> takes from the GPU, however long they are not shown.</summary>
    public static void PackApartUntilFreed(params string[] folders)
    {
        PackApart(folders);
        Atlas.Current.FreedByHand.UnionWith(folders.Select(static folder => folder + "/"));
    }

    /// <summary>
    /// Their scenes have close-ups, and show without warning what was prepared. In a small window all other large pictures
    /// are drawn no finer than it shows them.
    /// </summary>
    public static void ExpectCloseUps(params IEnumerable<string> folders) => Atlas.Current.WithCloseUps.UnionWith(folders.Select(static folder => folder + "/"));

    /// <summary>
    /// People whose heads have more than twice the pixels that any screen shows of them in a small window. Those of whom
    /// close-ups are expected are no such people.
    /// </summary>
    public static void ExpectSmallHeads(params IEnumerable<string> folders) => Atlas.Current.WithSmallHeads.UnionWith(folders.Select(static folder => folder + "/"));

    /// <summary>
    /// Gives back the memory of the pictures below these folders, unless they are still shown. The sprites stay: they are
    /// drawn again when they are prepared or shown.
    /// </summary>
    public static void Free(params string[] folders) => Atlas.Current.Free(picture => folders.Any(folder => picture.Name.StartsWith(folder + "/", StringComparison.Ordinal)));

    /// <summary>The same for one large picture.</summary>
    public void Free() => Atlas.Current.Free(picture => picture == _drawing && picture.IsLarge);

    /// <summary>For what is known too late to be prepared, and comes in with a motion: the next few frames go on without it until it is drawn.</summary>
    public void PrepareWithoutWaiting()
    {
        const int MostFramesLate = 8;
        Prepare();
        if (_drawing is { WasDrawn: false })
            _drawing.DueFrame = Clock.Frame + MostFramesLate;
    }

    /// <summary>
    /// Reads the measures only. Sprites of one store and folder share pages and leave the GPU together; a picture that
    /// repeats needs a texture of its own.
    /// </summary>
    internal static Sprite FromSvg(AssetFile file)
    {
        var drawing = Drawing(file);
        return drawing.Repeats ? new(drawing.ToTexture(), drawing.PixelsPerUnit, drawing.Pivot) { Border = drawing.Border } : new(drawing);
    }

    /// <summary>For shaders that want a texture without neighbours.</summary>
    internal static Texture TextureFromSvg(AssetFile file) => Drawing(file).ToTexture();

    /// <summary>Onto a canvas in the picture's pixels from its upper left. False for one that has no drawing.</summary>
    internal bool Paint(SkiaSharp.SKCanvas canvas) => _drawing?.Paint(canvas) == true;

    /// <summary>A PNG or JPEG. One that cannot be read shows the placeholder.</summary>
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
