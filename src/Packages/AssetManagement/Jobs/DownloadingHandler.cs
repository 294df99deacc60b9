namespace Velmoran.AssetManagement;

public enum DownloadingHandlerState { None = 0, InProgress = 1, Completed = 2, Failed = 3 }

/// <summary>Downloads a list of assets and reports how that is going. It can be run any number of times.</summary>
public class DownloadingHandler : Job<DownloadingHandler>
{
    private readonly List<AssetKey> _assetKeys = [];
    private readonly Progress<float> _progress;

    public DownloadingHandler() => _progress = new(value => ProgressTracker?.Report(value));

    /// <summary>How the download is going. A cancelled one stays in progress.</summary>
    public DownloadingHandlerState State
    {
        get;
        private set
        {
            field = value;
            OnStateChanged(value);
        }
    }

    public DownloadingHandler Add(AssetKey assetKey) => Add([assetKey]);

    public DownloadingHandler Add(IEnumerable<AssetKey> assetKeys)
    {
        _assetKeys.AddRange(assetKeys);
        return this;
    }

    /// <summary>Sets who is told of the progress. The tracker gets the present value at once.</summary>
    public override DownloadingHandler SetProgressTracker(IProgress<float>? progressTracker)
    {
        base.SetProgressTracker(progressTracker);
        progressTracker?.Report(_progress.Value);
        return this;
    }

    /// <summary>Downloads the assets. Without a resolver a failure does not throw, but leaves the state as failed.</summary>
    public virtual async Task DownloadAsync()
    {
        var locations = await _assetKeys.GetResourceLocations();
        if (await Assets.DownloadManager.IsDownloaded(locations))
        {
            State = DownloadingHandlerState.Completed;
            _progress.Report(1);
            return;
        }

        State = DownloadingHandlerState.InProgress;
        try
        {
            await Assets.DownloadManager.DownloadDependenciesAsync(locations, Token, _progress);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            State = DownloadingHandlerState.Failed;
            if (!HasResolver)
                return;
            if (!await IsRetryWanted())
                throw;
            await DownloadAsync();
        }
        State = DownloadingHandlerState.Completed;
    }

    /// <summary>Called whenever the state is set, even to the same one.</summary>
    protected virtual void OnStateChanged(DownloadingHandlerState state) { }
}
