using Engine;

namespace Velmoran.UI;

/// <summary>Tells when an item was set, added or removed. What it inherits beside that, such as sorting, stays silent.</summary>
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
