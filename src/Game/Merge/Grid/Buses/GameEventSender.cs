namespace Lumora.Merge;

/// <summary>
/// Sends one kind of the board's events, such as taps or drops, to its listeners. They can handle the event before the board's default behaviour, or
/// in place of it.
/// </summary>
/// <param name="overrideDefault">Whether a listener that has run keeps the default behaviour from running.</param>
/// <param name="overrideOther">Whether only the first suitable listener runs.</param>
public sealed class GameEventSender<TSender>(bool overrideDefault, bool overrideOther)
{
    private readonly List<BaseGameListener<TSender>> _listeners = [];
    private Action<TSender, BaseGameEventParam?>? _defaultBehaviour;

    public void SetDefaultBehaviour(Action<TSender, BaseGameEventParam?>? action) => _defaultBehaviour = action;
    public void Subscribe(BaseGameListener<TSender> listener) => _listeners.Add(listener);
    public void Unsubscribe(BaseGameListener<TSender> listener) => _listeners.Remove(listener);

    public void Invoke(TSender sender, BaseGameEventParam? param = null)
    {
        // The listeners are chosen before any of them runs, because one may change the board or the list.
        var suitable = _listeners.Where(l => l.IsSuitable(sender)).Take(overrideOther ? 1 : int.MaxValue).ToArray();
        foreach (var listener in suitable)
            listener.Invoke(sender, param);
        if (suitable.Length == 0 || !overrideDefault)
            _defaultBehaviour?.Invoke(sender, param);
    }
}
