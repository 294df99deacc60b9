namespace Velmoran.UI;

/// <summary>An element of a list that shows one record.</summary>
public abstract class ListElement<T> : ListElement
{
    public T Data { get; private set; } = default!;

    /// <param name="asFloating">Whether the element is about to become the list's floating element.</param>
    public void SetData(T data, bool asFloating)
    {
        Data = data;
        OnSetData(Data, asFloating);
    }

    /// <summary>Shows a record. Called for each one that the element ever shows, so a handler that is added here has to be removed again.</summary>
    protected abstract void OnSetData(T data, bool asFloating);
}
