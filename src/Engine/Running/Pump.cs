namespace Engine;

/// <summary>Runs steps on the main thread: the answers of other threads, and the rest of flows after an await.</summary>
internal sealed class Pump(CancellationToken running) : SynchronizationContext
{
    private readonly int _mainThreadId = Environment.CurrentManagedThreadId;
    private readonly Lock _lock = new();
    private List<(SendOrPostCallback Step, object? State)> _queue = [], _now = [];
    private volatile bool _any, _closed;

    public override void Post(SendOrPostCallback step, object? state)
    {
        lock (_lock)
        {
            if (_closed)
                return;
            _queue.Add((step, state));
            _any = true;
        }
    }

    /// <summary>
    /// Runs the step on the main thread and waits for it. Its exception is thrown to the caller. Another thread that still waits when the game ends
    /// gets an <see cref="OperationCanceledException"/>.
    /// </summary>
    public override void Send(SendOrPostCallback step, object? state)
    {
        if (Environment.CurrentManagedThreadId == _mainThreadId)
        {
            step(state);
            return;
        }
        var sent = new Task(() => step(state), running);
        Post(_ =>
        {
            if (!sent.IsCanceled)
                sent.RunSynchronously(TaskScheduler.Default);
        }, null);
        sent.GetAwaiter().GetResult();
    }

    /// <summary>Runs the steps that were queued before the call. Steps that are posted meanwhile run the next time.</summary>
    public void Run()
    {
        if (!_any)
            return;
        lock (_lock)
        {
            (_queue, _now) = (_now, _queue);
            _any = false;
        }
        foreach (var (step, state) in _now)
        {
            if (_closed)
                break;
            try
            {
                step(state);
            }
            catch (OperationCanceledException)
            {
                // Thrown by an async handler whose object has gone.
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
        _now.Clear();
    }

    public void Close()
    {
        lock (_lock)
        {
            _closed = true;
            _queue.Clear();
        }
    }
}
