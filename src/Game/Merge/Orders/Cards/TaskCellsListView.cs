namespace Lumora.Merge;

/// <summary>The row of wanted tokens on the card of an order, centred on the row's middle.</summary>
public sealed class TaskCellsListView : Component
{
    private const float CellScale = 0.74f;
    /// <summary>The distance from one cell to the next, in widths of a cell.</summary>
    private const float Step = 0.9f;

    [Stored] private Transform _container = null!;

    private readonly List<TaskCell> _items = [];

    public IReadOnlyList<TaskCell> Items => _items;

    public void Add(TaskCell cell)
    {
        cell.Object.SetupToParent(_container.Object);
        cell.Transform.SetLocalScaleXY(CellScale);
        _items.Add(cell);
        RecalculatePositions();
    }

    public void Clear()
    {
        _items.ForEach(MergePool.Release);
        _items.Clear();
    }

    private void RecalculatePositions()
    {
        for (var i = 0; i < _items.Count; i++)
            _items[i].LocalPosition2D = new(Step * _items[0].Width * (i - (_items.Count - 1) / 2f), 0.03f);
    }
}
