namespace Velmoran.UI;

/// <summary>An element that shows one record.</summary>
public abstract class ListElement<T> : ListElement
{
    public T Data { get; private set; } = default!;

    /// <param name="asFloating">It is about to become the list's floating element.</param>
    public void SetData(T data, bool asFloating)
    {
        Data = data;
        OnSetData(Data, asFloating);
    }

    protected abstract void OnSetData(T data, bool asFloating);
}
