namespace Lumora;

/// <summary>Arranges elements in one column. The column can itself be an element of a list.</summary>
public class VerticalLayout : ListElement
{
    [Stored] private AlignmentVertical _alignment;
    [Stored] private float _space;
    [Stored] private Transform _container = null!;
    [Stored] private Image? _background;
    /// <summary>The height of the background for each element.</summary>
    [Stored] private float _height;
    /// <summary>The space that the background adds above and below the elements.</summary>
    [Stored] private float _indent;

    private readonly List<ListElement> _elements = [];

    public IReadOnlyList<Element> Elements => _elements;
    public float Space { get => _space; set => _space = value; }

    /// <summary>Sets the alignment. It takes effect when the elements are next arranged.</summary>
    public void SetAlignment(AlignmentVertical alignment) => _alignment = alignment;

    public void Add(ListElement element) => Insert(element, _elements.Count);

    public void Insert(ListElement element, int index)
    {
        _elements.Insert(index, element);
        _container.Take(element);
        Arrange();
        if (_background == null)
            return;
        var side = _alignment switch { AlignmentVertical.Top => -1, AlignmentVertical.Bottom => 1, _ => 0 };
        _background.Transform.SetLocalPositionY(side * 0.5f * _height * (_elements.Count - 1));
        _background.Size = _background.Size with { Y = _height * _elements.Count + 2 * _indent };
    }

    /// <summary>Removes an element and closes the gap. The background does not change.</summary>
    public virtual void Remove(ListElement element, bool release)
    {
        if (release)
            Recycler.Release(element);
        _elements.Remove(element);
        Arrange();
    }

    /// <param name="release">Whether to give the elements back to the recycler. Otherwise the caller keeps them.</param>
    public void Clear(bool release)
    {
        if (release)
            _elements.ReleaseAll();
        _elements.Clear();
    }

    /// <summary>Adds the elements that are already in the container.</summary>
    public void Initialize()
    {
        _elements.Clear();
        foreach (var element in _container.Laid())
            Add(element);
    }

    private void Arrange() => _elements.AlignVertical(_alignment, _space);
}
