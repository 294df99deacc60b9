namespace Lumora;

/// <summary>Arranges elements in one centred row, with a background that is as wide as needed.</summary>
public sealed class HorizontalLayout : Element
{
    [Stored] private float _space;
    [Stored] private Image? _background;
    /// <summary>The width that is added to the background.</summary>
    [Stored] private float _backgroundOffset;
    /// <summary>The width that is added to the background instead when the row is scaled down.</summary>
    [Stored] private float _scaledBackgroundOffet;
    [Stored] private Transform _container = null!;
    [Stored] private float _widthMin;
    /// <summary>The greatest width of the row. If it is wider, it is scaled down. If it is 0, there is no limit.</summary>
    [Stored] private float _widthMax;

    public float Space { get => _space; set => _space = value; }
    public List<ListElement> Elements { get; } = [];
    public float BackgroundWidth => _background!.Size.X;

    public void Add(ListElement element)
    {
        Elements.Add(element);
        _container.Take(element);
        var width = Elements.ArrangeHorizontalByCenter(_space);
        if (_background == null)
            return;
        var (scale, isScaled) = _container.Fit(width, _widthMax);
        var offset = isScaled ? _scaledBackgroundOffet : _backgroundOffset;
        _background.Size = _background.Size with { X = offset + scale * MathF.Max(width, _widthMin) };
    }

    /// <summary>Arranges the elements again. It must be called when their sizes or the space between them have changed.</summary>
    public void UpdateElements() => Elements.ArrangeHorizontalByCenter(_space);

    /// <param name="release">Whether to give the elements back to the recycler. Otherwise the caller keeps them.</param>
    public void Clear(bool release)
    {
        if (release)
            Elements.ReleaseAll();
        Elements.Clear();
    }

    /// <summary>Adds the elements that are already in the container.</summary>
    public void Initialize()
    {
        Elements.Clear();
        foreach (var element in _container.Laid())
            Add(element);
    }
}
