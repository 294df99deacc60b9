namespace Lumora.Merge;

/// <summary>
/// The base of the small entries on the order strip that share one column: the daily challenge and the butterfly event. The column is there while
/// either of them is.
/// </summary>
public abstract class ColumnEntry<T> : StripEntry<T> where T : ListElement
{
    /// <summary>The entry's place in the column, from the top.</summary>
    protected abstract int Row { get; }

    protected override void Insert(ListElement view)
    {
        var column = Orders.VerticalLayoutTaskListElement;
        if (column == null)
            Orders.InsertEntry(column = MergePool.Get<VerticalLayoutTaskListElement>(VerticalLayoutTaskListElement.PoolKey)!);
        column.Insert(view, Math.Min(Row, column.Elements.Count));
        column.Settle();
    }

    protected override void Remove(ListElement view)
    {
        var column = Orders.VerticalLayoutTaskListElement!;
        column.Remove(view, release: true);
        if (column.Elements.Count > 0)
            column.Settle();
        else
            Orders.TaskList.Remove(column, move: true);
    }
}
