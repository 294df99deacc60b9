using System.Runtime.ExceptionServices;
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>
/// Waits for operations of the content system, and ends the wait when it is cancelled or has no prospects. A failed operation is released first, and
/// its failure is thrown one frame later.
/// </summary>
public static class AsyncOperationHandleExtensions
{
    public static Handler Handle(this OperationHandle handle) => new(handle);
    public static Handler<T> Handle<T>(this OperationHandle<T> handle) => new(handle);

    /// <summary>Returns the error of the content source, if the operation has failed with one.</summary>
    public static DownloadException? GetDownloadError(this OperationHandle handle) => handle.Error as DownloadException;

    /// <summary>A wait for an operation whose result nobody uses. It does not look at the free storage.</summary>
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

        /// <summary>Sets whether the content is on the device. Such content needs no network, no space and no time limit.</summary>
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

        /// <summary>Sets for how long next to nothing may arrive before the wait fails.</summary>
        public TSelf SetTimeOut(TimeSpan timeSpan)
        {
            _timeout = timeSpan;
            return Self;
        }

        /// <summary>Sets whether the handle is released after a success too.</summary>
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
                // The handle was released by somebody else, to whom its result belongs.
                await NextFrame();
                throw new InvalidHandleException();
            }

            var timeout = _timeout is { } span ? new Timeout(_handle, span) : null;
            var scope = new ReleaseHandleScope(_handle, _releaseHandle);
            try
            {
                // IsDone is checked first: what has finished is a success, whatever else has happened since.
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

        // Never waits with the caller's token, because a cancelled wait would leave the handle, and the instance that it brings, without an owner.
        private static Task NextFrame() => Engine.Wait.NextFrame(Game.Running);
    }

    /// <summary>Releases a handle at the end of a wait, if that is wanted.</summary>
    public struct ReleaseHandleScope(OperationHandle handle, bool isRelease) : IDisposable
    {
        private readonly OperationHandle _handle = handle;
        private bool _isRelease = isRelease;

        /// <summary>Releases the handle now, with the instance that it may have brought.</summary>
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
