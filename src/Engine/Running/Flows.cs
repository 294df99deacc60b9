namespace Engine;

/// <summary>How flows are started, joined and reported, and how events are raised.</summary>
public static class Flows
{
    /// <summary>Starts a flow that nobody awaits. Its errors are logged at once; a cancelled one ends in silence.</summary>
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

    /// <summary>Done also when its owner went away meanwhile, so that whoever awaits it goes on. Not so when the whole game ends.</summary>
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

    /// <summary>Every handler runs, also behind one that fails; the failure is logged.</summary>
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

    /// <summary>For events of any other form: the caller says how a handler is called.</summary>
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
