using System.Runtime.ExceptionServices;
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>
/// Waits for what the addressable system does, and ends the wait when it is cancelled or has no prospects. What
/// fails is given back first; the failure reaches the caller one frame later.
/// </summary>
public static class AsyncOperationHandleExtensions
{
    public static Handler Handle(this OperationHandle handle) => new(handle);
    public static Handler<T> Handle<T>(this OperationHandle<T> handle) => new(handle);

    /// <summary>The answer of the content source, when that is what the operation failed with.</summary>
    public static DownloadException? GetDownloadError(this OperationHandle handle) => handle.Error as DownloadException;

    /// <summary>For operations whose result nobody uses. Does not look at the free storage.</summary>
    public sealed class Handler : Waiter<Handler>
    {
        private Action? _onComplete;

        internal Handler(OperationHandle handle) : base(handle) { }

        public Handler SetOnComplete(Action onComplete)
        {
            _onComplete = onComplete;
            return this;
        }

        public Task WaitAsync() => Wait(isDownloaded: false, checkStorage: false, () =>
        {
            _onComplete?.Invoke();
            ReportEnd();
        });
    }

    public sealed class Handler<T> : Waiter<Handler<T>>
    {
        private readonly OperationHandle<T> _handle;
        private bool _isDownloaded;
        private Action<T>? _onComplete;

        internal Handler(OperationHandle<T> handle) : base(handle) => _handle = handle;

        /// <summary>Content on the device needs no network, no space and no time limit.</summary>
        public Handler<T> SetIsDownloaded(bool isDownloaded = false)
        {
            _isDownloaded = isDownloaded;
            return this;
        }

        public Handler<T> SetOnComplete(Action<T> onComplete)
        {
            _onComplete = onComplete;
            return this;
        }

        public async Task<T> WaitAsync()
        {
            var result = default(T);
            await Wait(_isDownloaded, checkStorage: true, () =>
            {
                result = _handle.Result!;
                ReportEnd();
                _onComplete?.Invoke(result);
            });
            return result!;
        }
    }

    public abstract class Waiter<TSelf> where TSelf : Waiter<TSelf>
    {
        private readonly OperationHandle _handle;
        private IProgress<float>? _progress;
        private CancellationToken _cancellationToken;
        private TimeSpan? _timeout;
        private bool _releaseHandle;
        private bool _checkInternetReachability;

        private protected Waiter(OperationHandle handle) => _handle = handle;

        private TSelf Self => (TSelf)this;

        public TSelf SetProgress(IProgress<float>? progress)
        {
            _progress = progress;
            return Self;
        }

        public TSelf SetCancellationToken(CancellationToken cancellationToken)
        {
            _cancellationToken = cancellationToken;
            return Self;
        }

        /// <summary>For how long next to nothing may arrive.</summary>
        public TSelf SetTimeOut(TimeSpan timeSpan)
        {
            _timeout = timeSpan;
            return Self;
        }

        /// <summary>Gives the handle back after a success too.</summary>
        public TSelf SetReleaseHandle(bool releaseHandle = true)
        {
            _releaseHandle = releaseHandle;
            return Self;
        }

        public TSelf SetCheckInternetReachability(bool checkInternetReachability = true)
        {
            _checkInternetReachability = checkInternetReachability;
            return Self;
        }

        private protected void ReportEnd() => _progress?.Report(1);

        private protected async Task Wait(bool isDownloaded, bool checkStorage, Action succeeded)
        {
            if (!_handle.IsValid)
            {
                // What it brought belongs to whoever gave it back.
                await NextFrame();
                throw new InvalidHandleException();
            }

            var timeout = _timeout is { } span ? new Timeout(_handle, span) : null;
            var scope = new ReleaseHandleScope(_handle, _releaseHandle);
            try
            {
                // "Done" comes first: what has finished is a success, whatever else has happened since.
                while (!_handle.IsDone)
                {
                    if (_cancellationToken.IsCancellationRequested)
                        await Fail(new OperationCanceledException(_cancellationToken));
                    if (!isDownloaded && FindObstacle() is { } obstacle)
                        await Fail(obstacle);
                    _progress?.Report(_handle.Progress);
                    await NextFrame();
                }
                if (_handle.Status == OperationStatus.Failed)
                    await Fail(FailureOfOperation());
                succeeded();
            }
            finally
            {
                scope.Dispose();
            }

            Exception? FindObstacle() =>
                _checkInternetReachability && !Addressables.Source.IsReachable ? new InternetReachabilityException()
                : timeout?.IsTimeout() == true ? new TimeoutException()
                : checkStorage && DiskUtilsWrapper.IsStorageLow() ? new LowStorageFreeSpaceException()
                : null;

            async Task Fail(Exception failure)
            {
                scope.Release();
                await NextFrame();
                ExceptionDispatchInfo.Throw(failure);
            }
        }

        private Exception FailureOfOperation() =>
            !_handle.IsValid ? new InvalidHandleException()
            : _handle.GetDownloadError() is { ResponseCode: 404 } ? new DownloadDependenciesNotFoundException()
            : _handle.Error!;

        // Never the caller's token: a cancelled wait would leave the handle, and the instance that it brings, to nobody.
        private static Task NextFrame() => Engine.Wait.NextFrame(Game.Running);
    }

    /// <summary>Sees to it that a handle is given back at the end of a wait, if it is to be.</summary>
    public struct ReleaseHandleScope(OperationHandle handle, bool isRelease) : IDisposable
    {
        private readonly OperationHandle _handle = handle;
        private bool _isRelease = isRelease;

        /// <summary>Gives the handle back now, and the instance that it may have brought.</summary>
        public void Release()
        {
            _isRelease = false;
            if (_handle.ResultObject is SceneObject instance)
                Addressables.ReleaseInstance(instance);
            _handle.Release();
        }

        public readonly void Dispose()
        {
            if (_isRelease)
                _handle.Release();
        }
    }
}
