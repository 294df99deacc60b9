namespace Lumora;

/// <summary>
/// Rows of so many columns, stacked around the middle. Scale and background follow the newest row; the background only
/// widens until the grid is cleared.
/// </summary>
public sealed class GridLayout : Element
{
    [Stored] private Vector2 _space;
    [Stored] private Vector2 _backgroundOffset;
    /// <summary>In its place when the elements are scaled down.</summary>
    [Stored] private Vector2 _scaledBackgroundOffset;
    [Stored] private Image? _background;
    [Stored] private Transform _container = null!;
    [Stored] private float _widthMin;
    /// <summary>A wider row scales everything down. 0 lets it be.</summary>
    [Stored] private float _widthMax;
    [Stored] private float _columns;
    /// <summary>Of a row.</summary>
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

    /// <summary>Gives all elements back to the recycler.</summary>
    public void Clear() => Clear(static element => Recycler.Release(element));

    /// <summary>For elements that come from a pool.</summary>
    public void Clear(Action<ListElement> release)
    {
        _elements.ForEach(release);
        _elements.Clear();
        _maxWidth = 0;
    }

    /// <summary>Takes over the elements that lie in the container already.</summary>
    public void Initialize()
    {
        _elements.Clear();
        foreach (var element in _container.Laid())
            Add(element);
    }

    private int RowOf(int index) => (int)(index / _columns);
}
