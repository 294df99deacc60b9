namespace Velmoran.AssetManagement;

/// <summary>Keeps the last reported value and tells those who listen.</summary>
public class Progress<T> : IProgress<T>
{
    private readonly Action<T>? _action;
    private string? _id;
    private T _value = default!;

    public Progress() { }
    public Progress(Action<T> action) => _action = action;
    public Progress(string id) => _id = id;
    public Progress(string id, Action<T> action) => (_id, _action) = (id, action);

    /// <summary>Raised by every assignment, even of an equal value.</summary>
    public event Action<Progress<T>, T>? Changed;

    public T Value
    {
        get => _value;
        set
        {
            _value = value;
            Changed?.Invoke(this, value);
        }
    }

    public Progress<T> SetId(string id)
    {
        _id = id;
        return this;
    }

    public override string ToString() => $"Progress ({_id}): {_value}";

    public virtual void Report(T value)
    {
        Value = value;
        _action?.Invoke(_value);
    }
}
