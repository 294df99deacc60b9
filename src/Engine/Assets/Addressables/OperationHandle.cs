using System.Runtime.CompilerServices;

namespace Engine;

public enum OperationStatus { None, Succeeded, Failed }

/// <summary>
/// An operation of the addressable system: its progress, its end and its result. Releasing it gives up its claim on the assets, and stops the work if
/// that still runs. Everything else stays readable afterwards.
/// </summary>
public class OperationHandle
{
    private readonly CancellationTokenSource _released = new();
    private Action? _giveBack;

    private protected Task? Work;
    private protected OperationHandle() { }

    /// <summary>Whether the handle has not been released yet.</summary>
    public bool IsValid => !_released.IsCancellationRequested;
    public bool IsDone => Work is { IsCompleted: true };

    public OperationStatus Status =>
        Work is not { IsCompleted: true } ? OperationStatus.None
        : Work.IsCompletedSuccessfully ? OperationStatus.Succeeded
        : OperationStatus.Failed;

    public Exception? Error => Work is { IsCanceled: true } ? new OperationCanceledException() : Work?.Exception?.InnerException;

    /// <summary>The loaded asset, the new instance or whatever else the operation gives. Null until it has succeeded.</summary>
    public virtual object? ResultObject => null;

    /// <summary>The number of bytes that have arrived of the bundles that were missing when the operation began.</summary>
    public long DownloadedBytes => Missing.Sum(static b => b.Arrived);
    public long TotalBytes => Missing.Sum(static b => b.Size);

    /// <summary>The downloaded share, from 0 to 1.</summary>
    public float Progress =>
        Status == OperationStatus.Succeeded ? 1 : TotalBytes is > 0 and var total ? (float)((double)DownloadedBytes / total) : 0;

    internal IReadOnlyList<AssetBundle> Missing { get; set; } = [];
    internal CancellationToken Released => _released.Token;

    public TaskAwaiter GetAwaiter() => Work!.GetAwaiter();

    public void Release()
    {
        if (!IsValid)
            return;
        _released.Cancel();
        _giveBack?.Invoke();
        _giveBack = null;
    }

    internal static OperationHandle Start(Func<OperationHandle, Task> work)
    {
        var handle = new OperationHandle();
        handle.Work = work(handle);
        return handle;
    }

    /// <summary>Adds an action that undoes something when the handle is released. It runs at once if that has happened already.</summary>
    internal void OnRelease(Action giveBack)
    {
        if (IsValid)
            _giveBack += giveBack;
        else
            giveBack();
    }
}

public sealed class OperationHandle<T> : OperationHandle
{
    private OperationHandle() { }

    public T? Result => Status == OperationStatus.Succeeded ? ((Task<T>)Work!).Result : default;
    public override object? ResultObject => Result;

    public static OperationHandle<T> Completed(T result) => Start(_ => Task.FromResult(result));
    public static OperationHandle<T> Failed(Exception error) => Start(_ => Task.FromException<T>(error));

    public new TaskAwaiter<T> GetAwaiter() => ((Task<T>)Work!).GetAwaiter();

    /// <summary>Continues with another operation when this one has succeeded. Releasing the new handle releases both.</summary>
    public OperationHandle<TNext> Then<TNext>(Func<OperationHandle<T>, OperationHandle<TNext>> next) =>
        OperationHandle<TNext>.Start(async both =>
        {
            both.Missing = Missing;
            both.OnRelease(Release);
            await this;
            var second = next(this);
            both.OnRelease(second.Release);
            return await second;
        });

    /// <summary>Calls the function and returns a finished handle with its result, or with the exception that it has thrown.</summary>
    internal static OperationHandle<T> Of(Func<T> answer)
    {
        try
        {
            return Completed(answer());
        }
        catch (Exception e)
        {
            return Failed(e);
        }
    }

    internal static OperationHandle<T> Start(Func<OperationHandle<T>, Task<T>> work)
    {
        var handle = new OperationHandle<T>();
        handle.Work = work(handle);
        return handle;
    }
}
