namespace Lumora.Online;

/// <summary>Runs work of the publisher's SDK on the main thread, and catches its exceptions. Must be used on the main thread first.</summary>
public sealed class PKThreadService
{
    private static PKThreadService? _instance;

    private readonly SynchronizationContext _main = SynchronizationContext.Current!;
    private readonly int _mainThreadId = Environment.CurrentManagedThreadId;
    private bool _isReporting;

    public static PKThreadService Instance => _instance ??= new();

    /// <summary>Runs an action on the main thread: immediately when called there, otherwise in a later frame.</summary>
    public void RunOnMainThread(Action action)
    {
        if (Environment.CurrentManagedThreadId == _mainThreadId)
            RunGuarded(action);
        else
            _main.Post(_ => RunGuarded(action), null);
    }

    /// <summary>
    /// Runs a function on the main thread while the calling thread waits. Returns the default value when the function fails or the game ends first.
    /// </summary>
    public T? RunOnMainThreadWithResult<T>(Func<T> function)
    {
        T? result = default;
        try
        {
            _main.Send(_ => result = Guarded(function), null);
        }
        catch (OperationCanceledException)
        {
            // The game has ended.
        }
        return result;
    }

    private void RunGuarded(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Report($"[RunOnMainThread] error: {e.Message}, {e.StackTrace}");
        }
    }

    private T? Guarded<T>(Func<T> function)
    {
        try
        {
            return function();
        }
        catch (Exception e)
        {
            Report($"[RunOnMainThreadWithResult] exception: {e}");
            return default;
        }
    }

    private void Report(string message)
    {
        Log.Error($"[PKThreadService]{message}");
        // Reporting the error uses the same calls, one of which may have just failed.
        if (_isReporting)
            return;
        _isReporting = true;
        PKUtils.HandleError(message);
        _isReporting = false;
    }
}
