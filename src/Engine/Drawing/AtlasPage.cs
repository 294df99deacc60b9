using System.Numerics;

namespace Engine;

/// <summary>One texture with many pictures in rows. It knows what lies where, so it can be drawn again at any time.</summary>
internal sealed class AtlasPage(int width, int height) : Texture(width, height)
{
    private readonly record struct Cell(VectorPicture Picture, int X, int Y, bool IsCleared = false);

    private readonly List<Cell> _cells = [], _missing = [];
    private int _x, _y, _rowHeight, _left;

    /// <summary>All sprites on it were released. It leaves the GPU when it leaves the screen, and comes back if need be.</summary>
    public bool IsAbandoned => _left == _cells.Count;

    /// <summary>The others are of its folder, and as fine.</summary>
    public VectorPicture First => _cells[0].Picture;
    /// <summary>It leaves the GPU unless a later frame shows it.</summary>
    public long FreedAt { get; set; } = -1;
    /// <summary>A frame that showed the page now would have to wait.</summary>
    public bool IsBeingDrawn => _missing.Exists(static cell => cell.Picture.IsBeingDrawn);

    private protected override TextureKind Kind => TextureKind.Page;
    private protected override float Density => Atlas.Density(First);

    public bool TryAdd(VectorPicture picture, out Vector4 uv)
    {
        var (cellWidth, cellHeight) = (picture.CellWidth, picture.CellHeight);
        uv = default;
        // What is too large must not end a row that still has room for smaller ones.
        var (x, y, rowHeight) = _x + cellWidth > Width ? (0, _y + _rowHeight, 0) : (_x, _y, _rowHeight);
        if (x + cellWidth > Width || y + cellHeight > Height)
            return false;

        (_x, _y, _rowHeight) = (x, y, rowHeight);
        _cells.Add(new(picture, _x, _y));
        _missing.Add(_cells[^1]);
        float left = _x + VectorPicture.Margin, bottom = _y + VectorPicture.Margin;
        var drawn = picture.Size - new Vector2(picture.Padding.X + picture.Padding.Z, picture.Padding.Y + picture.Padding.W);
        uv = new(left / Width, bottom / Height, (left + drawn.X) / Width, (bottom + drawn.Y) / Height);
        _x += cellWidth;
        _rowHeight = Math.Max(_rowHeight, cellHeight);
        return true;
    }

    /// <summary>One of its sprites was released.</summary>
    public void Leave() => _left++;

    /// <summary>Starts to draw the pictures that are not on the GPU yet.</summary>
    public void Prepare()
    {
        FreedAt = -1;
        foreach (var cell in _missing)
            Atlas.Current.Prepare(cell.Picture);
    }

    /// <summary>Leaves the GPU, and can be prepared anew.</summary>
    public void Vacate()
    {
        LeaveGpu();
        MissAll();
    }

    private protected override void Upload(IGpu gpu, bool whole)
    {
        if (whole)
            MissAll();
        if (_missing.Count == 0)
            return;

        // All of them are drawn side by side before the first one is waited for.
        Prepare();
        var later = 0;
        for (var i = 0; i < _missing.Count; i++)
        {
            var cell = _missing[i];
            var isLate = cell.Picture.MayComeLater;
            if (isLate)
                _missing[later++] = cell with { IsCleared = true };
            using var pixels = isLate ? null : cell.Picture.Take(Density);
            if (!isLate || !cell.IsCleared)
                Write(gpu, cell, pixels);
        }
        _missing.RemoveRange(later, _missing.Count - later);
    }

    private void MissAll()
    {
        _missing.Clear();
        _missing.AddRange(_cells);
    }

    /// <summary>Without pixels the cell is cleared: a new texture holds whatever lay in its memory.</summary>
    private void Write(IGpu gpu, Cell cell, PicturePixels? pixels)
    {
        var (picture, x, y, _) = cell;
        for (var level = 0; level < VectorPicture.Levels; level++)
        {
            var (width, height) = (Scaled(picture.CellWidth) >> level, Scaled(picture.CellHeight) >> level);
            gpu.Write(Handle, level, new(Scaled(x) >> level, Scaled(y) >> level, width, height), pixels is null ? new byte[width * height * 4] : pixels[level], width);
        }
    }
}
