namespace Engine;

/// <summary>Lets a flow wait for frames, seconds or a condition. A wait is cancelled when the given token ends, which tells who owns it.</summary>
public static class Wait
{
    private static Waits Waits => Game.Current.Waits;

    public static Task NextFrame(CancellationToken token) => Frames(1, token);

    /// <summary>Waits for the given number of frames.</summary>
    public static Task Frames(int count, CancellationToken token) => Waits.UntilFrame(count, static () => true, token);

    /// <summary>Waits for scaled seconds. Zero or less is no wait.</summary>
    public static Task Seconds(double seconds, CancellationToken token) => Waits.Delay(seconds, scaled: true, token);

    public static Task RealSeconds(double seconds, CancellationToken token) => Waits.Delay(seconds, scaled: false, token);

    /// <summary>Waits until the condition is true. It is tested once a frame, first in the next frame and never within the call.</summary>
    public static Task Until(Func<bool> condition, CancellationToken token) => Waits.UntilFrame(1, condition, token);

    /// <summary>Waits until this frame has been drawn.</summary>
    public static Task EndOfFrame(CancellationToken token) => Waits.UntilEndOfFrame(token);
}

internal sealed class Waits
{
    private readonly PriorityQueue<IDue, (long At, long Order)> _scaled = new(), _real = new();
    private List<(long Frame, Func<bool> Condition, Waiting Waiting)> _conditions = [], _kept = [];
    private List<Waiting> _endOfFrame = [], _ending = [];
    private long _order;

    public Task Delay(double seconds, bool scaled, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        if (seconds <= 0)
            return Task.CompletedTask;
        var waiting = new Waiting(token);
        Enqueue(waiting, seconds, scaled);
        return waiting.Task;
    }

    /// <summary>Adds a wait and returns its number, with which <see cref="IDue.IsOver"/> is asked when the wait is due.</summary>
    public long Enqueue(IDue waiting, double seconds, bool scaled)
    {
        var clock = Game.Current.Clock;
        // A wait is never due in the frame that began it, because a loop of very short waits would hold the frame.
        var length = Math.Max(ClockState.ToTicks(seconds), ClockState.Slack + 1);
        (scaled ? _scaled : _real).Enqueue(waiting, ((scaled ? clock.Time : clock.RealTime) + length, _order));
        return _order++;
    }

    public Task UntilFrame(int frames, Func<bool> condition, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        var waiting = new Waiting(token);
        _conditions.Add((Game.Current.Clock.Frame + frames, condition, waiting));
        return waiting.Task;
    }

    public Task UntilEndOfFrame(CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        var waiting = new Waiting(token);
        _endOfFrame.Add(waiting);
        return waiting.Task;
    }

    public void Run(ClockState clock)
    {
        RunDue(_scaled, clock.Time);
        RunDue(_real, clock.RealTime);
        RunConditions(clock.Frame);
    }

    public void RunEndOfFrame()
    {
        if (_endOfFrame.Count == 0)
            return;
        (_endOfFrame, _ending) = (_ending, _endOfFrame);
        foreach (var waiting in _ending)
            waiting.Finish();
        _ending.Clear();
    }

    private static void RunDue(PriorityQueue<IDue, (long At, long Order)> queue, long now)
    {
        while (queue.TryPeek(out var waiting, out var due) && (due.At <= now + ClockState.Slack || waiting.IsOver(due.Order)))
        {
            queue.Dequeue();
            if (!waiting.IsOver(due.Order))
                waiting.Finish();
        }
    }

    private void RunConditions(long frame)
    {
        var n = _conditions.Count;
        if (n == 0)
            return;
        for (var i = 0; i < n; i++)
        {
            var (from, condition, waiting) = _conditions[i];
            if (!waiting.Task.IsCompleted && !IsMet(frame, from, condition, waiting))
                _kept.Add(_conditions[i]);
        }
        // Waits that began meanwhile are tested in the next frame.
        for (var i = n; i < _conditions.Count; i++)
            _kept.Add(_conditions[i]);
        _conditions.Clear();
        (_conditions, _kept) = (_kept, _conditions);
    }

    private static bool IsMet(long frame, long from, Func<bool> condition, Waiting waiting)
    {
        try
        {
            if (frame < from || !condition())
                return false;
        }
        catch (Exception e)
        {
            waiting.TrySetException(e);
            return true;
        }
        waiting.Finish();
        return true;
    }
}

internal interface IDue
{
    /// <summary>Whether the wait with this number was cancelled or replaced, so that nothing has to happen when it is due.</summary>
    bool IsOver(long turn);
    void Finish();
}

internal sealed class Waiting : TaskCompletionSource, IDue
{
    private readonly CancellationTokenRegistration _cancel;

    public Waiting(CancellationToken token) =>
        _cancel = token.UnsafeRegister(static (me, t) => ((Waiting)me!).TrySetCanceled(t), this);

    public bool IsOver(long turn) => Task.IsCompleted;

    public void Finish()
    {
        _cancel.Dispose();
        TrySetResult();
    }
}
