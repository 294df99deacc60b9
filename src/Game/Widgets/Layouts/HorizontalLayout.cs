namespace Lumora;

/// <summary>One centred row with a background as wide as it needs.</summary>
public sealed class HorizontalLayout : Element
{
    [Stored] private float _space;
    [Stored] private Image? _background;
    /// <summary>Added to the background's width.</summary>
    [Stored] private float _backgroundOffset;
    /// <summary>In its place when the row is scaled down.</summary>
    [Stored] private float _scaledBackgroundOffet;
    [Stored] private Transform _container = null!;
    [Stored] private float _widthMin;
    /// <summary>A wider row is scaled down. 0 lets it be.</summary>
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

    /// <summary>After their sizes or the space have changed.</summary>
    public void UpdateElements() => Elements.ArrangeHorizontalByCenter(_space);

    /// <param name="release">Gives them back to the recycler. Otherwise the caller keeps them.</param>
    public void Clear(bool release)
    {
        if (release)
            Elements.ReleaseAll();
        Elements.Clear();
    }

    /// <summary>Takes over the elements that lie in the container already.</summary>
    public void Initialize()
    {
        Elements.Clear();
        foreach (var element in _container.Laid())
            Add(element);
    }
}
