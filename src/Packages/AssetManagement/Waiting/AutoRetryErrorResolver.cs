namespace Velmoran.AssetManagement;

/// <summary>Answers a number of times that the load is to be tried again, or for ever.</summary>
public sealed class AutoRetryErrorResolver : ILoadingErrorResolver
{
    private int? _retryCount;

    /// <param name="retryCount">The number of repetitions. Below 1 there is no limit.</param>
    public AutoRetryErrorResolver(int retryCount = 0) => _retryCount = retryCount < 1 ? null : retryCount;

    public static AutoRetryErrorResolver Create() => new();
    public static AutoRetryErrorResolver Create(int retryCount) => new(retryCount);

    Task<LoadingErrorResolve> ILoadingErrorResolver.GetResolve() =>
        Task.FromResult(_retryCount is null || --_retryCount >= 0 ? LoadingErrorResolve.Retry : LoadingErrorResolve.Cancel);
}
