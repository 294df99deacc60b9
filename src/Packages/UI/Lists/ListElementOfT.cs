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

    /// <summary>Comes with each record that the element ever shows, so a handler that is added here has to be taken away again.</summary>
    protected abstract void OnSetData(T data, bool asFloating);
}
