using System.Collections.ObjectModel;

namespace Velmoran.UI;

/// <summary>A list of requests that are taken from its head. It calls back for each one that is removed in another way.</summary>
public sealed class PopupStack<T>(Action<T>? dropped = null) : Collection<T>
{
    /// <summary>Returns the head, or null when the list is empty.</summary>
    public T? Peek() => Count > 0 ? this[0] : default;

    public T? Pop()
    {
        if (Count == 0)
            return default;
        var head = this[0];
        base.RemoveItem(0);
        return head;
    }

    public void PushInHead(T item) => Insert(0, item);
    public void PushInTail(T item) => Add(item);

    // The callback comes when the items are gone, because it may add new ones.
    protected override void ClearItems()
    {
        T[] items = [.. this];
        base.ClearItems();
        Array.ForEach(items, Drop);
    }

    protected override void RemoveItem(int index)
    {
        var item = this[index];
        base.RemoveItem(index);
        Drop(item);
    }

    private void Drop(T item) => dropped?.Invoke(item);
}
