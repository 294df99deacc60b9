namespace Velmoran.AssetManagement;

public enum DownloadingHandlerState { None = 0, InProgress = 1, Completed = 2, Failed = 3 }

/// <summary>Brings a list of assets onto the device, and tells how that is going. It can be run any number of times.</summary>
public class DownloadingHandler : Job<DownloadingHandler>
{
    private readonly List<AssetKey> _assetKeys = [];
    private readonly Progress<float> _progress;

    public DownloadingHandler() => _progress = new(value => ProgressTracker?.Report(value));

    /// <summary>A cancelled job stays in progress.</summary>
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

    /// <summary>The tracker hears the present value at once.</summary>
    public override DownloadingHandler SetProgressTracker(IProgress<float>? progressTracker)
    {
        base.SetProgressTracker(progressTracker);
        progressTracker?.Report(_progress.Value);
        return this;
    }

    /// <summary>Without a resolver a failure ends it normally, in the state failed.</summary>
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

    /// <summary>Also for a state that equals the one before.</summary>
    protected virtual void OnStateChanged(DownloadingHandlerState state) { }
}
