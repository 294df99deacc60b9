namespace Velmoran.AssetManagement;

/// <summary>What load jobs and download jobs are set up with, and how both take a failure to their resolver.</summary>
public abstract class Job<TSelf> where TSelf : Job<TSelf>
{
    private CancellationTokenSource? _cancellationTokenSource;
    private ILoadingErrorResolver? _loadingErrorResolver;

    protected IProgress<float>? ProgressTracker { get; private set; }
    protected CancellationToken Token => _cancellationTokenSource?.Token ?? CancellationToken.None;
    protected bool HasResolver => _loadingErrorResolver is not null;

    public virtual TSelf SetProgressTracker(IProgress<float>? progressTracker)
    {
        ProgressTracker = progressTracker;
        return (TSelf)this;
    }

    /// <summary>The answer Cancel cancels it, and so every other job that shares it.</summary>
    public TSelf SetCancellationTokenSource(CancellationTokenSource? cancellationTokenSource)
    {
        _cancellationTokenSource = cancellationTokenSource;
        return (TSelf)this;
    }

    public TSelf SetLoadingErrorResolver(ILoadingErrorResolver? loadingErrorResolver)
    {
        _loadingErrorResolver = loadingErrorResolver;
        return (TSelf)this;
    }

    /// <summary>Ends as cancelled on Cancel, and is false for an answer that is neither.</summary>
    protected async Task<bool> IsRetryWanted()
    {
        var resolve = await _loadingErrorResolver!.GetResolve();
        if (resolve != LoadingErrorResolve.Cancel)
            return resolve == LoadingErrorResolve.Retry;
        _cancellationTokenSource?.Cancel();
        throw new OperationCanceledException("Canceled");
    }
}
