namespace Engine;

/// <summary>Starts flows that nobody awaits, awaits flows whose owner may go away, and raises events.</summary>
public static class Flows
{
    /// <summary>Lets a flow run that nobody awaits. Its errors are logged, and a cancelled flow ends silently.</summary>
    public static async void Forget(this Task flow)
    {
        try
        {
            await flow;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>
    /// Waits for a flow, and goes on also if it was cancelled because its owner has gone. When the whole game ends, the caller is cancelled too.
    /// </summary>
    public static async Task DoneWith(this Task flow, CancellationToken owner)
    {
        try
        {
            await flow;
        }
        catch (OperationCanceledException) when (owner.IsCancellationRequested && Game.IsRunning)
        {
        }
    }

    /// <summary>Calls every handler of an event. When one fails, the failure is logged and the others still run.</summary>
    public static void Raise(this Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception e)
            {
                Log.Exception(e, handler);
            }
        }
    }

    public static void Raise<T>(this Action<T>? handlers, T value)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(value);
            }
            catch (Exception e)
            {
                Log.Exception(e, handler);
            }
        }
    }

    public static void Raise<T1, T2>(this Action<T1, T2>? handlers, T1 first, T2 second)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(first, second);
            }
            catch (Exception e)
            {
                Log.Exception(e, handler);
            }
        }
    }

    public static void Raise<T1, T2, T3>(this Action<T1, T2, T3>? handlers, T1 first, T2 second, T3 third)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(first, second, third);
            }
            catch (Exception e)
            {
                Log.Exception(e, handler);
            }
        }
    }

    /// <summary>Calls every handler of an event with any other parameters, which the caller passes on.</summary>
    public static void RaiseEach<THandler>(this THandler? handlers, Action<THandler> call) where THandler : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                call(handler);
            }
            catch (Exception e)
            {
                Log.Exception(e, handler);
            }
        }
    }
}
