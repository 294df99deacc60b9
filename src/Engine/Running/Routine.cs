using System.Collections;

namespace Engine;

/// <summary>
/// An iterator that runs one step a frame. It yields null, a task or another iterator, and goes on in the frame in which that ends. A routine that
/// stops itself finishes its step and never resumes.
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private readonly CancellationTokenRegistration _alive;
    private Task? _awaited;
    private long _lastFrame = -1;
    private bool _inStep;

    internal Routine(IEnumerator steps, Component owner)
    {
        (Steps, Owner) = (steps, owner);
        _steps.Push(steps);
        _alive = owner.Alive.UnsafeRegister(static me => ((Routine)me!).Stop(), this);
    }

    public IEnumerator Steps { get; }
    public Component Owner { get; }
    public bool IsRunning { get; private set; } = true;

    /// <summary>Stops the routine and closes its iterator, so that its "finally" runs: at once, or after the step that it is in.</summary>
    public void Stop()
    {
        IsRunning = false;
        if (_inStep)
            return;
        _alive.Dispose();
        while (_steps.TryPop(out var steps))
            Close(steps);
    }

    /// <summary>Runs the next step if it is due. Returns false when the routine has ended.</summary>
    internal bool Step(long frame)
    {
        if (!IsRunning || _awaited is { IsCompleted: false } || _lastFrame == frame)
            return IsRunning;
        _lastFrame = frame;
        try
        {
            _inStep = true;
            _awaited?.GetAwaiter().GetResult();
            _awaited = null;
            while (IsRunning && _steps.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                {
                    Close(_steps.Pop());
                }
                else if (steps.Current is IEnumerator inner)
                {
                    _steps.Push(inner);
                }
                else
                {
                    _awaited = steps.Current as Task;
                    // A task that still runs may end within this frame, as the wait for the frame's end does.
                    if (_awaited is { IsCompleted: false })
                        _lastFrame = -1;
                    break;
                }
            }
        }
        catch (OperationCanceledException)
        {
            IsRunning = false;
        }
        catch (Exception e)
        {
            Log.Exception(e, Owner);
            IsRunning = false;
        }
        _inStep = false;
        if (!IsRunning || _steps.Count == 0)
            Stop();
        return IsRunning;
    }

    private void Close(IEnumerator steps)
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception e)
        {
            Log.Exception(e, Owner);
        }
    }
}

internal sealed class Routines
{
    private readonly List<Routine> _all = [];

    private static long Frame => Game.Current.Clock.Frame;

    public Routine Start(IEnumerator steps, Component owner)
    {
        var routine = new Routine(steps, owner);
        _all.Add(routine);
        routine.Step(Frame);
        return routine;
    }

    /// <summary>Stops all routines of a component, or only the one that runs the given iterator.</summary>
    public void Stop(Component owner, IEnumerator? steps = null)
    {
        foreach (var routine in _all.ToArray())
            if (ReferenceEquals(routine.Owner, owner) && (steps is null || ReferenceEquals(routine.Steps, steps)))
                routine.Stop();
    }

    public void Run()
    {
        var frame = Frame;
        int n = _all.Count, kept = 0;
        for (var i = 0; i < n; i++)
            if (_all[i] is var routine && routine.Step(frame))
                _all[kept++] = routine;
        _all.RemoveRange(kept, n - kept);
    }
}
