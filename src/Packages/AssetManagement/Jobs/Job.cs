namespace Velmoran.AssetManagement;

/// <summary>The common part of load jobs and download jobs: their settings, and how they ask their resolver after a failure.</summary>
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

    /// <summary>Sets what cancels the job. If the resolver answers Cancel, all jobs that share the source are cancelled.</summary>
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

    /// <summary>Asks the resolver whether to try again. Throws as cancelled when the answer is Cancel.</summary>
    protected async Task<bool> IsRetryWanted()
    {
        var resolve = await _loadingErrorResolver!.GetResolve();
        if (resolve != LoadingErrorResolve.Cancel)
            return resolve == LoadingErrorResolve.Retry;
        _cancellationTokenSource?.Cancel();
        throw new OperationCanceledException("Canceled");
    }
}
