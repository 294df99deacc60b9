namespace Lumora;

/// <summary>Makes sure that only the middle item of a carousel can be tapped.</summary>
public sealed class ListInactiveButtonsDisabler : Element
{
    [Stored] private HorizontalSnappedListView _list = null!;

    private readonly List<BoxCollider2D> _disabled = [];

    protected override void OnWake()
    {
        _list.Initialized += OnChanged;
        _list.Added += OnChanged;
        _list.Selected += OnChanged;
        _list.Cleared += Refresh;
    }

    protected override void OnDestroy()
    {
        _list.Initialized -= OnChanged;
        _list.Added -= OnChanged;
        _list.Selected -= OnChanged;
        _list.Cleared -= Refresh;
    }

    private void OnChanged(int index) => Refresh();

    private void Refresh()
    {
        // Items that have left the list are enabled too, because they will be used elsewhere.
        foreach (var collider in _disabled)
            if (collider != null)
                collider.Enabled = true;
        _disabled.Clear();

        var current = _list.CurrentIndex;
        for (var i = 0; i < _list.Count; i++)
            if (i != current && _list.Items[i].Collider is { } collider)
            {
                collider.Enabled = false;
                _disabled.Add(collider);
            }
    }
}
