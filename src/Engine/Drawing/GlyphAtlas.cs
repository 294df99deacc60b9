using SkiaSharp;

namespace Engine;

/// <summary>
/// The texture with all characters that the game has drawn since its start. It has one byte a pixel, rows from the bottom up, and smaller copies for
/// small texts. Characters stay where they are while it grows. Only when it cannot grow any more does it begin anew.
/// </summary>
internal sealed class GlyphAtlas : Texture
{
    public const int LevelCount = 4;

    private const int FirstSide = 2048, LargestSide = 8192, RowsAhead = 768, RowStep = 256;

    /// <summary>
    /// The side in pixels of the grid on which the cells of characters begin, so that each begins on a whole pixel in the smallest copy, too.
    /// </summary>
    private const int Grid = 1 << (LevelCount - 1);
    /// <summary>The empty pixels around each character, so that no neighbour shines in.</summary>
    private const int Air = 2;

    private readonly List<Shelf> _shelves = [];
    private int _filled, _claimed;
    private bool _announce;

    public GlyphAtlas() : base(FirstSide, FirstSide)
    {
        Name = "Glyphs";
        Fineness = WantedFineness;
    }

    public static GlyphAtlas Current => Game.Current.Part<GlyphAtlas>();

    public event Action? Rebuilt;

    private protected override TextureKind Kind => TextureKind.Glyphs;
    private protected override (int Width, int Height) Reach => (Width, Math.Clamp((_filled + RowStep - 1) / RowStep * RowStep, RowStep, Height));

    public GlyphSheet[] Levels { get; } = [.. Enumerable.Range(0, LevelCount).Select(static level => new GlyphSheet(LargestSide >> level))];
    /// <summary>The rows that changed since the GPU last took them: the first one, and the one behind the last.</summary>
    public (int First, int End) ChangedRows { get; set; } = (0, FirstSide);
    /// <summary>Rises when the atlas begins anew, so that all places in it are lost.</summary>
    public int Generation { get; private set; }
    /// <summary>The pixels that are drawn for each pixel asked for, along each side.</summary>
    public int Fineness { get; private set; }

    public string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            BeginAnew();
        }
    } = "en";

    // A unit of the world is a sixteenth of the screen's width, and texts ask for about 64 pixels a unit.
    private static int WantedFineness => Screen.Width > 1000 ? 2 : 1;

    /// <summary>Tells texts that the atlas has changed. Called once a frame, before the first camera draws.</summary>
    public void Announce()
    {
        if (Fineness != WantedFineness)
            BeginAnew();
        if (_claimed < _filled + RowsAhead && Painter.Current.Gpu is not null)
            ClaimAhead();
        if (!_announce)
            return;
        _announce = false;
        Rebuilt.Raise();
    }

    private protected override void Upload(IGpu gpu, bool whole)
    {
        var (first, end) = whole ? (0, Reach.Height) : (ChangedRows.First, Math.Min(ChangedRows.End, Reach.Height));
        ChangedRows = (Height, 0);
        if (first >= end)
            return;
        for (var level = 0; level < LevelCount; level++)
        {
            PixelArea area = new(0, first >> level, Width >> level, (end >> level) - (first >> level));
            gpu.Write(Handle, level, area, Levels[level].From(0, area.Y), Levels[level].RowLength);
        }
    }

    public Rect UvOf(SKRectI place) =>
        new((float)place.Left / Width, (float)place.Top / Height, (float)place.Width / Width, (float)place.Height / Height);

    /// <summary>
    /// Draws an outline and returns its place in the atlas. The outline's y runs down, that of the given box up. Null when it is too large for any
    /// atlas.
    /// </summary>
    public SKRectI? Draw(SKPath outline, int minX, int minY, int maxX, int maxY)
    {
        var (width, height) = ((maxX - minX) * Fineness, (maxY - minY) * Fineness);
        if (width == 0 || height == 0)
            return SKRectI.Empty;
        var (cellWidth, cellHeight) = (ToGrid(width + 2 * Air), ToGrid(height + 2 * Air));
        if (cellWidth > FirstSide || cellHeight > FirstSide)
            return null;

        var (x, y) = FindRoom(cellWidth, cellHeight);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { IsAntialias = true })
        {
            canvas.Clear(SKColors.Transparent);
            // The outline's y runs down, and the atlas begins with its lowest row, so the picture is drawn upside down.
            canvas.Scale(Fineness, -Fineness);
            canvas.Translate(-minX, minY);
            canvas.DrawPath(outline, paint);
        }

        var pixels = bitmap.GetPixelSpan();
        for (var row = 0; row < height; row++)
            pixels.Slice(row * bitmap.RowBytes, width).CopyTo(Levels[0].From(x + Air, y + Air + row));
        for (var level = 1; level < LevelCount; level++)
            Shrink(level, x >> level, y >> level, cellWidth >> level, cellHeight >> level);
        ChangedRows = (Math.Min(ChangedRows.First, y), Math.Max(ChangedRows.End, y + cellHeight));
        return SKRectI.Create(x + Air, y + Air, width, height);
    }

    private static int ToGrid(int length) => (length + Grid - 1) & -Grid;

    private void ClaimAhead()
    {
        var (first, end, width) = (_claimed, _claimed = _filled + RowsAhead, Width);
        Task.Run(() =>
        {
            for (var level = 0; level < LevelCount; level++)
                Levels[level].Claim(first >> level, end >> level, width >> level);
        }).Forget();
    }

    private (int X, int Y) FindRoom(int width, int height)
    {
        while (true)
        {
            // The lowest shelf that is high enough is taken, unless it would waste more than a third.
            var best = -1;
            for (var i = 0; i < _shelves.Count; i++)
                if (_shelves[i] is var s && s.Height >= height && s.Height * 2 <= height * 3 && s.Filled + width <= Width && (best < 0 || s.Height < _shelves[best].Height))
                    best = i;
            if (best < 0 && _filled + height <= Height)
            {
                best = _shelves.Count;
                _shelves.Add(new(_filled, height, 0));
                _filled += height;
            }
            if (best >= 0)
            {
                var shelf = _shelves[best];
                _shelves[best] = shelf with { Filled = shelf.Filled + width };
                return (shelf.Filled, shelf.Y);
            }
            if (Width < LargestSide || Height < LargestSide)
                Grow();
            else
                BeginAnew();
        }
    }

    private void Grow()
    {
        (Width, Height) = Height > Width ? (Width * 2, Height) : (Width, Height * 2);
        ChangedRows = (0, Height);
        _announce = true;
    }

    private void BeginAnew()
    {
        Fineness = WantedFineness;
        for (var level = 0; level < LevelCount; level++)
            for (var row = 0; row < _filled >> level; row++)
                Levels[level].From(0, row)[..(Width >> level)].Clear();
        _shelves.Clear();
        _filled = 0;
        ChangedRows = (0, Height);
        Generation++;
        _announce = true;
    }

    private void Shrink(int level, int x, int y, int width, int height)
    {
        for (var row = y; row < y + height; row++)
        {
            var lower = Levels[level - 1].From(x * 2, row * 2);
            var upper = Levels[level - 1].From(x * 2, row * 2 + 1);
            var to = Levels[level].From(x, row);
            for (var column = 0; column < width; column++)
                to[column] = (byte)((lower[column * 2] + lower[column * 2 + 1] + upper[column * 2] + upper[column * 2 + 1] + 2) / 4);
        }
    }

    /// <summary>A row of the atlas that holds characters of about the same height.</summary>
    private readonly record struct Shelf(int Y, int Height, int Filled);
}
