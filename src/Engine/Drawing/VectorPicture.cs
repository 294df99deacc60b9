using System.Numerics;
using System.Runtime.InteropServices;
using System.Xml;
using SkiaSharp;

namespace Engine;

/// <summary>
/// An SVG file. Its measures are read at once. Its pixels are drawn on another thread when somebody needs them, and again when a page that left the
/// GPU comes back.
/// </summary>
internal sealed class VectorPicture
{
    /// <summary>The room around each picture on a page of the atlas, in the picture's own pixels, so that no neighbour bleeds in.</summary>
    public const int Margin = 8;
    public const int Levels = 4;

    private const float LargeArea = 320 * 320;
    private static readonly PictureMeasures Placeholder = new(new(128), 40, new(64), default, default, false);

    /// <summary>The content of the file. Null for a file that ships with the program, which is read again for each drawing.</summary>
    private readonly byte[]? _svg;
    private readonly AssetStore? _shipped;
    private PictureMeasures _measures = Placeholder;
    private Action<SKCanvas>? _paint;
    private PictureJob? _drawing;
    private double? _seenWaiting;

    private VectorPicture(string name, byte[]? svg, object bundle, AssetStore? shipped = null) => (Name, _svg, Bundle, _shipped) = (name, svg, bundle, shipped);

    public string Name { get; }
    /// <summary>Stands for the store and folder of the picture. Pictures with an equal one share pages.</summary>
    public object Bundle { get; }
    public Vector2 Size => _measures.Size;
    public float PixelsPerUnit => _measures.PixelsPerUnit;
    public Vector2 Pivot => _measures.Pivot;
    public Vector4 Border => _measures.Border;
    public Vector4 Padding => _measures.Padding;
    /// <summary>Whether the picture repeats beyond its edges, as patterns do.</summary>
    public bool Repeats => _measures.Repeats;
    public bool IsPainted => _paint is not null;
    /// <summary>Whether this is a person or a thing, whose picture has more pixels than the rest. None are added in a large window.</summary>
    public bool IsFine => PixelsPerUnit > 80 || IsPainted;
    /// <summary>Whether this is a large picture, such as a wall or a sky, which shares its page with no other.</summary>
    public bool IsLarge => PixelsPerUnit <= 80 && Drawn.X * Drawn.Y > LargeArea;
    /// <summary>Whether the pixels are being drawn, or wait to be taken.</summary>
    public bool IsPrepared => _drawing is not null;
    /// <summary>The number of pixels that are drawn for each of the picture's own pixels in a small window, along each side.</summary>
    public float LeastDensity { get; set; } = 1;
    /// <summary>Whether the picture has been drawn for a page of the atlas. It is drawn again only when that page comes back to the GPU.</summary>
    public bool WasDrawn { get; private set; }
    /// <summary>The first frame that waits for the pixels. Earlier frames leave the picture out while it is being drawn.</summary>
    public long DueFrame { get; set; }
    public bool MayComeLater => Clock.Frame < DueFrame && _drawing is { IsDone: false };
    public bool IsBeingDrawn => _drawing is { IsDone: false };
    private bool IsReadable { get; set; }
    private Vector2 Drawn => Size - new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);

    /// <summary>
    /// The width of the picture's cell on a page of the atlas, with the margin. Its steps keep whole pixels in each smaller copy, at every density.
    /// </summary>
    public int CellWidth => ToSteps(Drawn.X + 2 * Margin);
    public int CellHeight => ToSteps(Drawn.Y + 2 * Margin);

    /// <param name="shipped">The store of a file that ships with the program, which has it as long as the program runs.</param>
    public static VectorPicture Read(string name, byte[] svg, object bundle, AssetStore? shipped = null)
    {
        var picture = new VectorPicture(name, shipped is null ? svg : null, bundle, shipped);
        try
        {
            picture._measures = PictureFile.ReadMeasures(svg, isShipped: shipped is not null);
            picture.IsReadable = true;
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            Log.Error($"The picture {name} cannot be read: {e.Message}");
        }
        return picture;
    }

    /// <param name="paint">Called on another thread, with a canvas in the picture's pixels from its upper left.</param>
    public static VectorPicture Painted(string name, object bundle, Vector2 size, float pixelsPerUnit, Action<SKCanvas> paint) =>
        new(name, null, bundle) { _measures = Placeholder with { Size = size, Pivot = size / 2, PixelsPerUnit = pixelsPerUnit }, _paint = paint };

    /// <summary>
    /// Draws the picture onto a canvas, in its own pixels from the upper left, on any thread. Returns false when there is nothing to draw.
    /// </summary>
    public bool Paint(SKCanvas canvas)
    {
        if (_paint is not null)
        {
            _paint(canvas);
            return true;
        }
        if (!IsReadable)
            return false;
        using var file = _svg is { } kept ? new MemoryStream(kept) : _shipped!.Open(Name) ?? throw new FileNotFoundException("its file is gone");
        return PictureFile.Draw(file, isShipped: _shipped is not null, Size, canvas);
    }

    /// <summary>Draws and unpacks a small picture, because the first of a process takes far longer than all others.</summary>
    public static void WarmUp()
    {
        using var pixels = Read(nameof(WarmUp), """
            <svg xmlns="http://www.w3.org/2000/svg" width="8" height="8" viewBox="0 0 8 8"><defs>
            <linearGradient id="a" x2="1"><stop offset="0" stop-color="#F00" stop-opacity="0.5"/></linearGradient><radialGradient id="b" r="1"><stop offset="1"/></radialGradient>
            <clipPath id="c"><rect width="8" height="8" rx="1"/></clipPath></defs><g clip-path="url(#c)" transform="translate(1 1)" opacity="0.5">
            <path d="M0 0L4 0Q4 4 2 4C1 4 0 3 0 2Z" fill="url(#a)" stroke="#000" stroke-width="1" stroke-linejoin="round"/><ellipse rx="2" ry="1" fill="url(#b)"/><circle r="1"/></g></svg>
            """u8.ToArray(), "").Draw(1);
        pixels.Pack(new());
        pixels.Unpack();
    }

    /// <summary>Starts to draw the pixels unless that has happened already, or to unpack them if they have waited long.</summary>
    public void Prepare(float density)
    {
        _seenWaiting = null;
        if (_drawing?.Density != density)
        {
            DropPixels();
            _drawing = StartDrawing(density);
        }
        else if (_drawing.Finished is { IsPacked: true } packed)
        {
            _drawing = new(density, packed.Unpack);
        }
    }

    /// <summary>The drawn pixels, if they were first found waiting at the given time or earlier. Null otherwise.</summary>
    public PicturePixels? WaitingSince(double time) => _drawing?.Finished is { } pixels && (_seenWaiting ??= Clock.RealTime) <= time ? pixels : null;

    /// <summary>Lets the pixels be compressed as soon as they are drawn, because nobody is about to use them.</summary>
    public void ExpectLongWait() => _seenWaiting = double.NegativeInfinity;

    /// <summary>Drops the prepared pixels, which are not needed after all.</summary>
    public void DropPixels()
    {
        _drawing?.Drop();
        _drawing = null;
    }

    /// <summary>Waits for the pixels and hands them over to the caller. They are not kept here.</summary>
    public PicturePixels Take(float density)
    {
        Prepare(density);
        var pixels = _drawing!.Take();
        pixels.Claim();
        (_drawing, WasDrawn) = (null, true);
        if (pixels.Fault is { } fault)
            Log.Error($"The picture {Name} cannot be drawn: {fault}");
        return pixels;
    }

    /// <summary>Draws the picture at once into a texture of its own, without margin.</summary>
    public Texture ToTexture()
    {
        var texture = new Texture((int)Size.X, (int)Size.Y) { Name = Name, Wrap = Repeats ? TextureWrap.Repeat : TextureWrap.Clamp };
        using var drawn = Take(1);
        var cell = MemoryMarshal.Cast<byte, Color32>(drawn[0]);
        var pixels = new Color32[texture.Width * texture.Height];
        for (var y = 0; y < texture.Height; y++)
            cell.Slice((y + Margin) * CellWidth + Margin, texture.Width).CopyTo(pixels.AsSpan(y * texture.Width));
        Texture.ToStraight(pixels);
        texture.SetPixels(pixels);
        return texture;
    }

    private PictureJob StartDrawing(float density) => new(density, () => Draw(density));

    private int ToSteps(float length)
    {
        var step = LeastDensity switch { 0.75f => 32, 0.5f => 16, _ => IsLarge ? 16 : 8 };
        return (int)MathF.Ceiling(length / step) * step;
    }

    private PicturePixels Draw(float density)
    {
        var (width, height) = ((int)(CellWidth * density), (int)(CellHeight * density));
        var pixels = new PicturePixels(width, height);
        pixels.Full.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(pixels.Full);
        // The picture is drawn upside down, because textures count their rows from the bottom.
        canvas.Scale(density, -density);
        canvas.Translate(Margin - Padding.X, -(Margin - Padding.Y) - Size.Y);
        canvas.ClipRect(new(Padding.X, Padding.W, Size.X - Padding.Z, Size.Y - Padding.Y));
        try
        {
            if (!Paint(canvas))
            {
                pixels.Fault = IsReadable ? "it is empty" : null;
                DrawPlaceholder(canvas);
            }
        }
        catch (Exception e)
        {
            pixels.Fault = e.Message;
            DrawPlaceholder(canvas);
        }
        canvas.Flush();

        ExtendEdges(pixels[0], width, height, density);
        pixels.FillLevels();
        return pixels;
    }

    /// <summary>Draws a pattern that nobody overlooks, and nobody takes for a part of the game.</summary>
    private void DrawPlaceholder(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = new(0xFF, 0x00, 0xC8) };
        canvas.DrawRect(0, 0, Size.X, Size.Y, paint);
        paint.Color = SKColors.White;
        canvas.DrawRect(0, 0, Size.X / 2, Size.Y / 2, paint);
        canvas.DrawRect(Size.X / 2, Size.Y / 2, Size.X / 2, Size.Y / 2, paint);
    }

    /// <summary>Continues the picture's edges into the margin, because tiles and small copies would otherwise show a pale seam.</summary>
    private void ExtendEdges(Span<byte> pixels, int width, int height, float density)
    {
        var cells = MemoryMarshal.Cast<byte, uint>(pixels);
        var first = (int)(Margin * density);
        var right = first + (int)(Drawn.X * density) - 1;
        var top = first + (int)(Drawn.Y * density) - 1;
        if (right < first || top < first)
            return;
        for (var y = first; y <= top; y++)
        {
            var row = cells.Slice(y * width, width);
            row[..first].Fill(row[first]);
            row[(right + 1)..].Fill(row[right]);
        }
        for (var y = 0; y < first; y++)
            cells.Slice(first * width, width).CopyTo(cells[(y * width)..]);
        for (var y = top + 1; y < height; y++)
            cells.Slice(top * width, width).CopyTo(cells[(y * width)..]);
    }
}
