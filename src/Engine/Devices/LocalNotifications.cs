namespace Engine;

/// <summary>A message that the system shows at a local time, even while the game is out of sight.</summary>
public sealed record LocalNotification(string Title, string Text, DateTime At)
{
    public TimeSpan? RepeatEvery { get; init; }
    /// <summary>The picture beside the text.</summary>
    public Sprite? Picture { get; init; }
}

/// <summary>Keeps the notifications that are due later. This base class shows none. A desktop shows them as long as the program runs.</summary>
public class LocalNotifications
{
    private readonly Dictionary<int, LocalNotification> _pending = [];
    private readonly List<int> _due = [];
    private readonly HashSet<int> _shown = [];
    private int _lastId;

    /// <summary>Whether notifications can be shown. Where they cannot, they can be scheduled all the same.</summary>
    public virtual bool IsSupported => false;

    /// <summary>The notifications that are still to come, by id.</summary>
    public IReadOnlyDictionary<int, LocalNotification> Pending => _pending;

    public int Schedule(LocalNotification notification)
    {
        if (notification.RepeatEvery <= TimeSpan.Zero)
            throw new ArgumentException("A notification repeats after some time, not at once", nameof(notification));
        _pending.Add(++_lastId, notification);
        return _lastId;
    }

    /// <summary>Removes a notification, whether it is still to come or already on show.</summary>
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

    /// <summary>Shows the notifications that are due. The host calls this in every frame.</summary>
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
                // A repeated notification comes once for all the times that went by while the machine slept.
                _pending[id] = notification with { At = notification.At + every * (Math.Floor((now - notification.At) / every) + 1) };
            else
                _pending.Remove(id);
            if (Show(id, notification))
                _shown.Add(id);
        }
    }

    /// <summary>Shows a message, in place of an earlier one with the same id. Returns false when it cannot be shown.</summary>
    protected virtual bool Show(int id, LocalNotification notification) => false;
    protected virtual void Hide(int id) { }
}
