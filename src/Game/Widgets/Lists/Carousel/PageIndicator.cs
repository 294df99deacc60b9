/*
 * Keeps pooled dots in the order of the list's Added events, so that a dot's place in _dots serves
 * as its page index. Added creates and lays out the dots, Initialized and Selected recolour them,
 * and Cleared hands them back. If a mask is set, it holds the same dots in order to fade them.
 */
namespace Lumora;

/// <summary>Shows a dot for each page of a carousel, unless there is only one page.</summary>
public sealed class PageIndicator : Element
{
    [Stored] private HorizontalSnappedListView _list = null!;
    [Stored] private Transform _container = null!;
    [Stored] private float _space;
    [Stored] private Vector2 _scale = Vector2.One;
    [Stored] private MaterialMask? _materialMask;

    private readonly List<PageIndicatorDot> _dots = [];

    public void Clear()
    {
        foreach (var dot in _dots)
        {
            // If the dot stayed in the mask, it would still be faded there after the recycler had
            // given it to another user.
            if (_materialMask != null)
                _materialMask.RemoveItem(dot);
            Recycler.Release(dot);
        }
        _dots.Clear();
    }

    protected override void OnWake()
    {
        _list.Initialized += OnInitialized;
        _list.Added += OnAdded;
        _list.Selected += OnSelected;
        _list.Cleared += Clear;
    }

    protected override void OnDestroy()
    {
        _list.Initialized -= OnInitialized;
        _list.Added -= OnAdded;
        _list.Selected -= OnSelected;
        _list.Cleared -= Clear;
    }

    private void OnInitialized(int index) => Mark(index, immediately: true);
    private void OnSelected(int index) => Mark(index, immediately: false);

    private void OnAdded(int index)
    {
        if (Recycler.Get<PageIndicatorDot>() is not { } dot)
            return;
        dot.Scale = new(_scale, 1);
        _container.Hold(dot);
        dot.LocalPosition = Vector3.Zero;
        _dots.Add(dot);
        if (_materialMask != null)
            _materialMask.AddItem(dot);
        // Each new dot shifts the centre of the row, so the whole row is arranged again.
        _dots.ArrangeHorizontalByCenter(_space);
        _container.Object.SetActive(_dots.Count > 1);
    }

    private void Mark(int index, bool immediately)
    {
        for (var i = 0; i < _dots.Count; i++)
            _dots[i].SetActive(i == index, immediately);
    }
}
