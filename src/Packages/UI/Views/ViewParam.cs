namespace Velmoran.UI;

/// <summary>The values that a view is opened with, and callbacks for what becomes of it.</summary>
public class ViewParam
{
    public Action? Open;
    public Action? Opened;
    public Action? Close;
    public Action? Closed;
    /// <summary>Called when the view does not open because it was refused, could not be downloaded or did not load.</summary>
    public Action? Rejected;
    /// <summary>Called when the request ends without any of the other callbacks, so that nobody needs to wait for them.</summary>
    public Action? Dropped;

    private readonly Dictionary<string, object?> _param = [];

    public ViewParam() { }
    public ViewParam(string key, object? data) => Add(key, data);

    /// <summary>Whether the view is still wanted. Popups ask each time their turn comes.</summary>
    public virtual bool Enabled => true;

    public object? this[string key] => _param[key];

    /// <summary>Adds a value. The first value of a key stays.</summary>
    public void Add(string key, object? data) => _param.TryAdd(key, data);
    public bool ContainsKey(string key) => _param.ContainsKey(key);
}
