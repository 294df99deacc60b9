using Engine;

namespace Velmoran.AssetManagement;

/// <summary>
/// Downloads content that the player will need later, one location at a time. A location that is added waits for the next pass. One that fails is
/// tried three times before the next has its turn.
/// </summary>
public sealed class BackgroundContentDownloader
{
    private const int TriesInARow = 3;
    private const double RestAfterAPassInVain = 5;

    private readonly HashSet<ResourceLocation> _resourceLocations = [];
    private readonly Queue<ResourceLocation> _queue = [];
    private CancellationTokenSource? _cancellationTokenSource;
    private ILowStorageSpaceResolver? _lowStorageResolver;
    private int _failures;
    private bool _isLastPassInVain;

    /// <summary>Raised for each location whose content the queue has downloaded or found on the device.</summary>
    public static event Action<ResourceLocation>? DownloadCompleted;

    /// <summary>All locations whose content waits to be downloaded.</summary>
    public IReadOnlyCollection<ResourceLocation> Locations => _resourceLocations;
    /// <summary>The locations that are left of the present pass. The first one is being downloaded.</summary>
    public IReadOnlyCollection<ResourceLocation> Queue => _queue;
    public Progress? Progress { get; private set; }
    /// <summary>Cancels the queue. Null while the queue is not meant to run.</summary>
    public CancellationTokenSource? CancellationTokenSource => _cancellationTokenSource;

    public void SetLowStorageSpaceResolver(ILowStorageSpaceResolver? resolver) => _lowStorageResolver = resolver;

    public void Add(AssetKey key) => AddAsync(key.GetResourceLocation()).Forget();
    public void Add(ResourceLocation? resourceLocation) => AddAsync(resourceLocation).Forget();

    public void Add(IEnumerable<AssetKey> keys)
    {
        foreach (var key in keys)
            Add(key);
    }

    public void Add(IEnumerable<AssetReference> references) => Add(references.Select(AssetKey.From));

    /// <summary>Adds one location that carries the label.</summary>
    public void Add(AssetLabelReference label) => AddAsync(ResourceLocations.GetAsync((object)label.Label)).Forget();

    /// <summary>Adds all locations that carry one of the labels.</summary>
    public void Add(IEnumerable<AssetLabelReference> labels)
    {
        AddAll().Forget();

        async Task AddAll()
        {
            foreach (var label in labels)
                foreach (var location in await ResourceLocations.GetAsync(label))
                    Add(location);
        }
    }

    /// <summary>Runs the queue until <see cref="Cancel"/>. Does nothing when it is running.</summary>
    public async Task Download()
    {
        if (_cancellationTokenSource is not null)
            return;
        // Each run has a source of its own, so that a stopped run never touches the queue of the next.
        var run = (_cancellationTokenSource = new()).Token;
        _failures = 0;
        try
        {
            await Wait.NextFrame(run);
            while (true)
            {
                if (_queue.Count == 0)
                    await BeginPass(run);
                if (!Addressables.Source.IsReachable)
                    await Wait.Until(() => Addressables.Source.IsReachable, run);
                await DownloadFirst(run);
                await Wait.NextFrame(run);
            }
        }
        catch (OperationCanceledException) when (run.IsCancellationRequested)
        {
        }
    }

    public void Cancel()
    {
        var run = _cancellationTokenSource;
        _cancellationTokenSource = null;
        run?.Cancel();
    }

    private async Task AddAsync(Task<ResourceLocation?> resourceLocation) => await AddAsync(await resourceLocation);

    private async Task AddAsync(ResourceLocation? resourceLocation)
    {
        if (resourceLocation is not null && !await Assets.DownloadManager.IsDownloaded(resourceLocation))
            _resourceLocations.Add(resourceLocation);
    }

    private async Task BeginPass(CancellationToken run)
    {
        if (_resourceLocations.Count == 0)
            await Wait.Until(() => _resourceLocations.Count > 0, run);
        else if (_isLastPassInVain)
            await Wait.RealSeconds(RestAfterAPassInVain, run);
        _isLastPassInVain = true;
        foreach (var location in _resourceLocations)
            _queue.Enqueue(location);
    }

    private async Task DownloadFirst(CancellationToken run)
    {
        var location = _queue.Peek();
        Progress = new(location);
        try
        {
            await Download(location, Progress, run);
            run.ThrowIfCancellationRequested();
            Progress = null;
            _isLastPassInVain = false;
            Drop(location);
            DownloadCompleted.Raise(location);
        }
        catch (Exception) when (run.IsCancellationRequested)
        {
            throw new OperationCanceledException(run);
        }
        catch (InternetReachabilityException)
        {
            // The thing stays in the queue and has its turn again when the network is back.
        }
        catch (LowStorageFreeSpaceException)
        {
            if (_lowStorageResolver is null)
                return;
            var resolve = await _lowStorageResolver.GetResolve();
            run.ThrowIfCancellationRequested();
            if (resolve == LoadingErrorResolve.Cancel)
                Skip();
            else if (resolve != LoadingErrorResolve.Retry)
                throw new ArgumentException($"Unknown resolve {resolve}");
        }
        catch (DownloadDependenciesNotFoundException)
        {
            Drop(location);
        }
        catch (Exception)
        {
            if (++_failures == TriesInARow)
                Skip();
        }
    }

    private static async Task Download(ResourceLocation location, Progress progress, CancellationToken run)
    {
        var manager = Assets.DownloadManager;
        if (await manager.IsDownloaded(location, run))
        {
            progress.Report(1);
            return;
        }
        if (DiskUtilsWrapper.IsStorageLow())
            throw new LowStorageFreeSpaceException();
        await manager.DownloadDependenciesAsync(location, run, progress);
    }

    /// <summary>Leaves the first location in the queue for the next pass.</summary>
    private void Skip()
    {
        _queue.Dequeue();
        _failures = 0;
    }

    private void Drop(ResourceLocation location)
    {
        Skip();
        _resourceLocations.Remove(location);
        // Without this, an emptied set would return what is added later in reverse order.
        if (_resourceLocations.Count == 0)
            _resourceLocations.Clear();
    }
}
