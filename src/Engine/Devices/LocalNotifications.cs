namespace Engine;

/// <summary>A message that the system shows at a local time, also while the game is out of sight.</summary>
public sealed record LocalNotification(string Title, string Text, DateTime At)
{
    public TimeSpan? RepeatEvery { get; init; }
    /// <summary>Stands beside the words.</summary>
    public Sprite? Picture { get; init; }
}

/// <summary>
/// Keeps the notifications that are due later. This plain form shows none; a desktop shows them as long as the program
/// runs.
/// </summary>
public class LocalNotifications
{
    private readonly Dictionary<int, LocalNotification> _pending = [];
    private readonly List<int> _due = [];
    private readonly HashSet<int> _shown = [];
    private int _lastId;

    /// <summary>Planning goes on without it; nothing is shown.</summary>
    public virtual bool IsSupported => false;

    /// <summary>What is still to come, by id.</summary>
    public IReadOnlyDictionary<int, LocalNotification> Pending => _pending;

    public int Schedule(LocalNotification notification)
    {
        if (notification.RepeatEvery <= TimeSpan.Zero)
            throw new ArgumentException("A notification repeats after some time, not at once", nameof(notification));
        _pending.Add(++_lastId, notification);
        return _lastId;
    }

    /// <summary>It neither comes nor stays on show.</summary>
    public void Cancel(int id)
    {
        _pending.Remove(id);
        if (_shown.Remove(id))
            Hide(id);
    }

    public void CancelAll()
    {
        _pending.Clear();
        RemoveShown();
    }

    public void RemoveShown()
    {
        foreach (var id in _shown)
            Hide(id);
        _shown.Clear();
    }

    /// <summary>Hosts call this in every frame.</summary>
    public void ShowDue(DateTime now)
    {
        _due.Clear();
        foreach (var (id, notification) in _pending)
            if (notification.At <= now)
                _due.Add(id);
        foreach (var id in _due)
        {
            var notification = _pending[id];
            if (notification.RepeatEvery is { } every)
                // One message for all the times that went by while the machine slept.
                _pending[id] = notification with { At = notification.At + every * (Math.Floor((now - notification.At) / every) + 1) };
            else
                _pending.Remove(id);
            if (Show(id, notification))
                _shown.Add(id);
        }
    }

    /// <summary>A second call with the same id takes the place of the first message.</summary>
    protected virtual bool Show(int id, LocalNotification notification) => false;
    protected virtual void Hide(int id) { }
}
