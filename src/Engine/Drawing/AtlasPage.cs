using System.Numerics;

namespace Engine;

/// <summary>A texture with many pictures. It knows where each of them lies, so it can be drawn again at any time.</summary>
internal sealed class AtlasPage(int width, int height) : Texture(width, height)
{
    private readonly record struct Cell(VectorPicture Picture, int X, int Y, bool IsCleared = false);

    private readonly List<Cell> _cells = [], _missing = [];
    /// <summary>The number of pixels by which the part of the page that the GPU holds grows at a time, when another picture joins the page.</summary>
    private const int ReachStep = 128;

    private readonly List<PixelArea> _free = [new(0, 0, width, height)];
    private (int Width, int Height) _reach;
    private int _left;

    /// <summary>
    /// Whether all sprites on the page were released. The page then leaves the GPU when nothing shows it any more, and comes back if need be.
    /// </summary>
    public bool IsAbandoned => _left == _cells.Count;

    /// <summary>The first picture on the page. The others are from the same folder, and as fine.</summary>
    public VectorPicture First => _cells[0].Picture;
    /// <summary>The frame in which the page was freed. It leaves the GPU unless a later frame shows it.</summary>
    public long FreedAt { get; set; } = -1;
    /// <summary>Whether the <see cref="PictureBudget"/> leaves the page alone, because the code that shows the page frees it itself.</summary>
    public bool IsFreedByHand { get; set; }
    /// <summary>
    /// Whether this is the first page of a top folder. Such a page holds what turns up everywhere without warning, and would give little memory back.
    /// </summary>
    public bool IsSlight { get; init; }
    /// <summary>The last use of the page, in seconds of real time.</summary>
    public double LastUsed { get; set; }
    public bool WasShown { get; set; }
    /// <summary>Whether the <see cref="PictureBudget"/> took the page from the GPU and nobody has asked for it since.</summary>
    public bool WasLetGo { get; private set; }
    /// <summary>The bytes that the page takes on the GPU, with its smaller copies.</summary>
    public long Bytes => 16L * Scaled(Reach.Width) * Scaled(Reach.Height) / 3;
    /// <summary>Whether a frame that showed the page now would have to wait for a picture.</summary>
    public bool IsBeingDrawn => _missing.Exists(static cell => cell.Picture.IsBeingDrawn);
    /// <summary>Whether the GPU has all pictures of the page.</summary>
    public bool IsWhole => _missing.Count == 0;

    private protected override TextureKind Kind => TextureKind.Page;
    private protected override float Density => Atlas.Density(First);
    private protected override (int Width, int Height) Reach => _reach;

    public bool TryAdd(VectorPicture picture, out Vector4 uv)
    {
        var (cellWidth, cellHeight) = (picture.CellWidth, picture.CellHeight);
        uv = default;
        if (TakeRoom(cellWidth, cellHeight) is not var (x, y))
            return false;

        _cells.Add(new(picture, x, y));
        _missing.Add(_cells[^1]);
        _reach = (Reached(_reach.Width, x + cellWidth, Width), Reached(_reach.Height, y + cellHeight, Height));
        float left = x + VectorPicture.Margin, bottom = y + VectorPicture.Margin;
        var drawn = picture.Size - new Vector2(picture.Padding.X + picture.Padding.Z, picture.Padding.Y + picture.Padding.W);
        uv = new(left / Width, bottom / Height, (left + drawn.X) / Width, (bottom + drawn.Y) / Height);
        return true;
    }

    /// <summary>Called when one of the page's sprites was released.</summary>
    public void Leave() => _left++;

    /// <summary>Starts to draw the pictures that are not on the GPU yet.</summary>
    public void Prepare()
    {
        (FreedAt, WasLetGo) = (-1, false);
        foreach (var cell in _missing)
            Atlas.Current.Prepare(cell.Picture);
    }

    /// <summary>Takes the page from the GPU. It can be prepared anew.</summary>
    public void Vacate()
    {
        LeaveGpu();
        MissAll();
    }

    /// <summary>
    /// Takes the page from the GPU for the <see cref="PictureBudget"/>. A small picture, and a large one that was prepared and never shown, may still
    /// be wanted by a screen that does not know the page. These are drawn again at once and kept compressed, so that a frame only has to unpack them.
    /// </summary>
    public void LetGo()
    {
        Vacate();
        if (!First.IsLarge || !WasShown)
        {
            Prepare();
            foreach (var cell in _cells)
                cell.Picture.ExpectLongWait();
        }
        WasLetGo = true;
    }

    private protected override void Upload(IGpu gpu, bool whole)
    {
        if (whole)
            MissAll();
        if (_missing.Count == 0)
            return;

        // All pictures are drawn side by side. Other threads begin with the first and this one with the last, so that it hardly waits.
        Prepare();
        for (var i = _missing.Count - 1; i >= 0; i--)
        {
            var cell = _missing[i];
            if (cell.Picture.MayComeLater)
            {
                if (!cell.IsCleared)
                    Write(gpu, cell, null);
                _missing[i] = cell with { IsCleared = true };
                continue;
            }
            using var pixels = cell.Picture.Take(Density);
            Write(gpu, cell, pixels);
            _missing.RemoveAt(i);
        }
    }

    private static int Reached(int before, int end, int most) => Math.Max(before, Math.Min((end + ReachStep - 1) / ReachStep * ReachStep, most));

    /// <summary>
    /// Takes a cell from the smallest free area that holds it. What is left of the area is cut in two, so that the larger piece is as large as can
    /// be.
    /// </summary>
    private (int X, int Y)? TakeRoom(int wide, int high)
    {
        var best = -1;
        for (var i = 0; i < _free.Count; i++)
            if (_free[i].Width >= wide && _free[i].Height >= high && (best < 0 || _free[i].Width * _free[i].Height < _free[best].Width * _free[best].Height))
                best = i;
        if (best < 0)
            return null;
        var area = _free[best];
        var (beside, above) = (area.Width - wide, area.Height - high);
        var cutsAcross = above * area.Width >= beside * area.Height;
        _free[best] = new(area.X + wide, area.Y, beside, cutsAcross ? high : area.Height);
        _free.Add(new(area.X, area.Y + high, cutsAcross ? area.Width : wide, above));
        return (area.X, area.Y);
    }

    private void MissAll()
    {
        _missing.Clear();
        _missing.AddRange(_cells);
    }

    /// <summary>
    /// Writes a picture into its cell on the GPU. Without pixels the cell is cleared, because a new texture holds whatever lay in its memory.
    /// </summary>
    private void Write(IGpu gpu, Cell cell, PicturePixels? pixels)
    {
        var (picture, x, y, _) = cell;
        for (var level = 0; level < VectorPicture.Levels; level++)
        {
            var (width, height) = (Scaled(picture.CellWidth) >> level, Scaled(picture.CellHeight) >> level);
            PixelArea area = new(Scaled(x) >> level, Scaled(y) >> level, width, height);
            if (pixels is null)
                Clear(gpu, level, area);
            else
                gpu.Write(Handle, level, area, pixels[level], width);
        }
    }

    // The cell is cleared in strips: an array for a whole card would be large enough to set off a full collection.
    private void Clear(IGpu gpu, int level, PixelArea area)
    {
        var empty = Atlas.Current.EmptyPixels;
        var rows = Math.Max(1, empty.Length / 4 / area.Width);
        for (var done = 0; done < area.Height; done += rows)
        {
            var strip = area with { Y = area.Y + done, Height = Math.Min(rows, area.Height - done) };
            gpu.Write(Handle, level, strip, empty.AsSpan(0, 4 * strip.Width * strip.Height), strip.Width);
        }
    }
}
