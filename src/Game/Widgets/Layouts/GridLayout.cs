namespace Lumora;

/// <summary>Arranges elements in rows with a fixed number of columns, around the middle. Scale and background are set by the newest row, and the
/// background only becomes wider until the grid is cleared.</summary>
public sealed class GridLayout : Element
{
    [Stored] private Vector2 _space;
    [Stored] private Vector2 _backgroundOffset;
    /// <summary>The offset that replaces <see cref="_backgroundOffset"/> when the elements are scaled down.</summary>
    [Stored] private Vector2 _scaledBackgroundOffset;
    [Stored] private Image? _background;
    [Stored] private Transform _container = null!;
    [Stored] private float _widthMin;
    /// <summary>The greatest width of a row. If a row is wider, all elements are scaled down. If it is 0, there is no limit.</summary>
    [Stored] private float _widthMax;
    [Stored] private float _columns;
    /// <summary>The height of a row.</summary>
    [Stored] private float _height;

    private readonly List<ListElement> _elements = [];
    private float _maxWidth;

    public override Vector2 Size => _background!.Size;

    public void Add(ListElement element)
    {
        var row = RowOf(_elements.Count);
        _elements.Add(element);
        _container.Take(element);
        var width = _elements.Where((_, i) => RowOf(i) == row).ToArray().ArrangeHorizontalByCenter(_space.X);
        for (var i = 0; i < _elements.Count; i++)
            _elements[i].SetLocalPositionY((row / 2f - RowOf(i)) * (_height + _space.Y));

        var (scale, isScaled) = _container.Fit(width, _widthMax);
        if (_background == null)
            return;
        var offset = isScaled ? _scaledBackgroundOffset : _backgroundOffset;
        var size = _background.Size;
        width = MathF.Max(width, _widthMin);
        if (width > _maxWidth)
            (_maxWidth, size.X) = (width, offset.X + scale * width);
        _background.Size = size with { Y = offset.Y + scale * _height * (row + 1) };
    }

    /// <summary>Removes all elements and gives them back to the recycler.</summary>
    public void Clear() => Clear(static element => Recycler.Release(element));

    /// <summary>Removes all elements, each with the given function. It serves elements that come from a pool.</summary>
    public void Clear(Action<ListElement> release)
    {
        _elements.ForEach(release);
        _elements.Clear();
        _maxWidth = 0;
    }

    /// <summary>Adds the elements that are already in the container.</summary>
    public void Initialize()
    {
        _elements.Clear();
        foreach (var element in _container.Laid())
            Add(element);
    }

    private int RowOf(int index) => (int)(index / _columns);
}
