using System.Collections;

namespace Engine;

/// <summary>
/// An iterator advanced once a frame. It yields null, a task or another iterator, and goes on in the frame in
/// which the inner one ends. One that stops itself finishes its step and never resumes.
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private readonly CancellationToken _owner;
    private Task? _awaited;
    private bool _inStep;

    internal Routine(IEnumerator steps, CancellationToken owner)
    {
        Steps = steps;
        _owner = owner;
        _steps.Push(steps);
    }

    public IEnumerator Steps { get; }
    public bool IsRunning { get; private set; } = true;

    public void Stop()
    {
        IsRunning = false;
        // An iterator cannot be closed from inside its own step.
        while (!_inStep && _steps.TryPop(out var steps))
            (steps as IDisposable)?.Dispose();
    }

    /// <summary>False when it has ended.</summary>
    internal bool Step()
    {
        if (_owner.IsCancellationRequested)
            Stop();
        if (!IsRunning || _awaited is { IsCompleted: false })
            return IsRunning;
        try
        {
            _inStep = true;
            _awaited?.GetAwaiter().GetResult();
            _awaited = null;
            while (IsRunning && _steps.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                {
                    _steps.Pop();
                    (steps as IDisposable)?.Dispose();
                }
                else if (steps.Current is IEnumerator inner)
                {
                    _steps.Push(inner);
                }
                else
                {
                    _awaited = steps.Current as Task;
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
            Log.Exception(e);
            IsRunning = false;
        }
        finally
        {
            _inStep = false;
        }
        if (!IsRunning || _steps.Count == 0)
            Stop();
        return IsRunning;
    }
}

internal sealed class Routines
{
    private readonly List<Routine> _all = [];

    public Routine Start(IEnumerator steps, CancellationToken owner)
    {
        var routine = new Routine(steps, owner);
        if (routine.Step())
            _all.Add(routine);
        return routine;
    }

    public void Run()
    {
        int n = _all.Count, kept = 0;
        for (var i = 0; i < n; i++)
            if (_all[i] is var routine && routine.Step())
                _all[kept++] = routine;
        _all.RemoveRange(kept, n - kept);
    }
}
