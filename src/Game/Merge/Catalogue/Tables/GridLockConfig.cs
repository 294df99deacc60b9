using Lumora.House;

namespace Lumora.Merge;

/// <summary>An area of the main board that opens with a room of the house. Column and row are those of its upper left cell.</summary>
public sealed class GridLockConfig
{
    [Stored] private int _column;
    [Stored] private int _row;
    [Stored] private int _width;
    [Stored] private int _height;
    [Stored] private Room _room;
    [Stored] private string? _lockVersion;

    public int Column => _column;
    public int Row => _row;
    public int Width => _width;
    public int Height => _height;
    public Room Room => _room;
    /// <summary>The name of the variant of the covering boxes, where there are several for an area of this size.</summary>
    public string? LockVersion => _lockVersion;

    /// <summary>The cells of the area that lie on the board, row by row from the upper left.</summary>
    public IEnumerable<(int I, int J)> Cells
    {
        get
        {
            for (var j = Math.Max(0, _row); j < Math.Min(_row + _height, MergeGrid.CurrentGridHeight); j++)
                for (var i = Math.Max(0, _column); i < Math.Min(_column + _width, MergeGrid.CurrentGridWidth); i++)
                    yield return (i, j);
        }
    }

    public bool Covers(int i, int j) => i >= _column && i < _column + _width && j >= _row && j < _row + _height;
}
