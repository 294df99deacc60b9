namespace Lumora.Merge;

/// <summary>The base of low entries on the strip. The daily challenge and the butterflies share a column, which is there while either is.</summary>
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
