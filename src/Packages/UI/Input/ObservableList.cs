using Engine;

namespace Velmoran.UI;

/// <summary>A list that raises an event when an item was set, added or removed. Other changes, such as sorting, raise none.</summary>
public class ObservableList<T> : List<T>
{
    public event Action? Changed;

    public new T this[int index]
    {
        get => base[index];
        set
        {
            base[index] = value;
            Changed.Raise();
        }
    }

    public new void Add(T item)
    {
        base.Add(item);
        Changed.Raise();
    }

    public new bool Remove(T item)
    {
        var removed = base.Remove(item);
        Changed.Raise();
        return removed;
    }

    public new void RemoveAt(int index)
    {
        base.RemoveAt(index);
        Changed.Raise();
    }

    public new void Clear()
    {
        base.Clear();
        Changed.Raise();
    }
}
