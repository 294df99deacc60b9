using System.Runtime.CompilerServices;

namespace Engine;

public enum OperationStatus { None, Succeeded, Failed }

/// <summary>
/// One thing asked of the addressable system: how far it has come, how it ended and what it gave. Releasing it gives
/// up its claim on the assets, and ends the work if it still runs. All but the claim stays readable afterwards.
/// </summary>
public class OperationHandle
{
    private readonly CancellationTokenSource _released = new();
    private Action? _giveBack;

    private protected Task? Work;
    private protected OperationHandle() { }

    /// <summary>Until it is released.</summary>
    public bool IsValid => !_released.IsCancellationRequested;
    public bool IsDone => Work is { IsCompleted: true };

    public OperationStatus Status =>
        Work is not { IsCompleted: true } ? OperationStatus.None
        : Work.IsCompletedSuccessfully ? OperationStatus.Succeeded
        : OperationStatus.Failed;

    public Exception? Error => Work is { IsCanceled: true } ? new OperationCanceledException() : Work?.Exception?.InnerException;

    /// <summary>The loaded asset, the new instance or whatever else the operation gives. Nothing until it has succeeded.</summary>
    public virtual object? ResultObject => null;

    /// <summary>What has arrived of the bundles that were missing when the operation began.</summary>
    public long DownloadedBytes => Missing.Sum(static b => b.Arrived);
    public long TotalBytes => Missing.Sum(static b => b.Size);

    /// <summary>The downloaded part, from 0 to 1.</summary>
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

    /// <summary>What the release undoes, at once when it has come already.</summary>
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

    /// <summary>
    /// Goes on with another operation when this one has succeeded. The new handle stands for both: releasing it
    /// releases them.
    /// </summary>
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

    /// <summary>What is known at once, or why not.</summary>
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
