namespace Lumora.Online;

/// <summary>Brings the SDK's work to the main thread and keeps its failures from the caller. First used on that thread.</summary>
public sealed class PKThreadService
{
    private static PKThreadService? _instance;

    private readonly SynchronizationContext _main = SynchronizationContext.Current!;
    private readonly int _mainThreadId = Environment.CurrentManagedThreadId;
    private bool _isReporting;

    public static PKThreadService Instance => _instance ??= new();

    /// <summary>At once on the main thread; posted from any other.</summary>
    public void RunOnMainThread(Action action)
    {
        if (Environment.CurrentManagedThreadId == _mainThreadId)
            RunGuarded(action);
        else
            _main.Post(_ => RunGuarded(action), null);
    }

    /// <summary>Another thread waits for the answer. It is the type's default when the function fails or the game ends first.</summary>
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
        // The error event takes the very road that may just have failed.
        if (_isReporting)
            return;
        _isReporting = true;
        PKUtils.HandleError(message);
        _isReporting = false;
    }
}
