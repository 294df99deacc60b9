namespace Velmoran.UI;

/// <summary>What a view is opened with, and who wants to hear what becomes of it.</summary>
public class ViewParam
{
    public Action? Open;
    public Action? Opened;
    public Action? Close;
    public Action? Closed;
    /// <summary>The view does not come: it was vetoed, could not be downloaded or did not load.</summary>
    public Action? Rejected;
    /// <summary>The request is gone without a word to the callbacks above, so nobody needs to wait for them.</summary>
    public Action? Dropped;

    private readonly Dictionary<string, object?> _param = [];

    public ViewParam() { }
    public ViewParam(string key, object? data) => Add(key, data);

    /// <summary>Popups ask it each time their turn comes.</summary>
    public virtual bool Enabled => true;

    public object? this[string key] => _param[key];

    /// <summary>The first value of a key stays.</summary>
    public void Add(string key, object? data) => _param.TryAdd(key, data);
    public bool ContainsKey(string key) => _param.ContainsKey(key);
}
