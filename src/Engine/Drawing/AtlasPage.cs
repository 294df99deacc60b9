using System.Numerics;

namespace Engine;

/// <summary>One texture with many pictures in rows. It knows what lies where, so it can be drawn again at any time.</summary>
internal sealed class AtlasPage(int width, int height, bool fine) : Texture(width, height)
{
    private readonly record struct Cell(VectorPicture Picture, int X, int Y);

    private readonly List<Cell> _cells = [];
    private int _uploaded, _x, _y, _rowHeight, _left;

    /// <summary>All sprites on it were released. It leaves the GPU when it leaves the screen, and comes back if need be.</summary>
    public bool IsAbandoned => _left == _cells.Count;

    private protected override TextureKind Kind => TextureKind.Page;
    private protected override int Density => Atlas.Density(fine);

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
        for (var i = _uploaded; i < _cells.Count; i++)
            _cells[i].Picture.Prepare(Density);
    }

    private protected override void Upload(IGpu gpu, bool whole)
    {
        if (whole)
            _uploaded = 0;
        if (_uploaded == _cells.Count)
            return;

        // All of them are drawn side by side before the first one is waited for.
        Prepare();
        for (; _uploaded < _cells.Count; _uploaded++)
        {
            var (picture, x, y) = _cells[_uploaded];
            var levels = picture.Take(Density).Levels;
            for (var level = 0; level < levels.Length; level++)
            {
                var width = picture.CellWidth * Density >> level;
                gpu.Write(Handle, level, new(x * Density >> level, y * Density >> level, width, picture.CellHeight * Density >> level), levels[level], width);
            }
        }
    }
}
