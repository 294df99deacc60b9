using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Tells which content is on the device, and downloads what is not.</summary>
public sealed class AssetDownloadManager
{
    public BackgroundContentDownloader BackgroundContentDownloader { get; } = new();

    public async Task<bool> IsDownloaded(AssetKey key, CancellationToken cancellationToken = default) =>
        await IsDownloaded(await key.GetExistingLocation(), cancellationToken);

    public Task<bool> IsDownloaded(ResourceLocation? resourceLocation, CancellationToken cancellationToken = default) =>
        IsDownloaded([resourceLocation], cancellationToken);

    /// <param name="keys">References, addresses or locations.</param>
    public async Task<bool> IsDownloaded(IEnumerable<object?> keys, CancellationToken cancellationToken = default) =>
        await GetDownloadSizeAsync(keys, cancellationToken) == 0;

    /// <summary>Returns how many bytes still have to be downloaded. Starts no download.</summary>
    /// <param name="key">A reference, an address or a location.</param>
    public Task<long> GetDownloadSizeAsync(object key, CancellationToken cancellationToken = default) => GetDownloadSizeAsync([key], cancellationToken);

    public Task<long> GetDownloadSizeAsync(IEnumerable<object?> keys, CancellationToken cancellationToken = default) =>
        Addressables.GetDownloadSize(keys).Handle()
            .SetReleaseHandle()
            .SetCheckInternetReachability(false)
            .SetCancellationToken(cancellationToken)
            .WaitAsync();

    public async Task DownloadDependenciesAsync(AssetKey key, CancellationToken cancellationToken = default, IProgress<float>? progress = null, ILoadingErrorResolver? resolver = null, int? retryCount = null) =>
        await DownloadDependenciesAsync(await key.GetExistingLocation(), cancellationToken, progress, resolver, retryCount);

    public Task DownloadDependenciesAsync(ResourceLocation? resourceLocation, CancellationToken cancellationToken, IProgress<float>? progress, ILoadingErrorResolver? resolver, int? retryCount = null) =>
        DownloadDependenciesAsync([resourceLocation], cancellationToken, progress, resolver, retryCount);

    /// <summary>
    /// Downloads content that the player waits for. The background queue makes way, failures are tried again, and after every series of attempts the
    /// resolver is asked. Without a resolver the last failure is thrown.
    /// </summary>
    public async Task DownloadDependenciesAsync(IReadOnlyList<ResourceLocation?> resourceLocations, CancellationToken cancellationToken, IProgress<float>? progress, ILoadingErrorResolver? resolver, int? retryCount = null)
    {
        var attempts = retryCount ?? Settings.RetryCount;
        if (await IsDownloaded(resourceLocations, cancellationToken))
        {
            progress?.Report(1);
            return;
        }

        using var scope = new BackgroundContentLoadingScope(cancel: true);
        for (var left = attempts; ;)
        {
            try
            {
                await DownloadDependenciesAsync(resourceLocations, cancellationToken, progress);
                return;
            }
            catch (Exception e) when (e is not (OperationCanceledException or DownloadDependenciesNotFoundException))
            {
                if (--left > 0)
                    continue;
                if (resolver is null)
                    throw;
                await resolver.WaitForRetry();
                left = attempts;
            }
        }
    }

    /// <summary>Makes one plain attempt at a download, as the background queue and the loads do.</summary>
    public Task DownloadDependenciesAsync(ResourceLocation? resourceLocation, CancellationToken cancellationToken, IProgress<float>? progress) =>
        DownloadDependenciesAsync([resourceLocation], cancellationToken, progress);

    public Task DownloadDependenciesAsync(IReadOnlyList<ResourceLocation?> resourceLocations, CancellationToken cancellationToken, IProgress<float>? progress) =>
        Addressables.Download(resourceLocations).Handle()
            .SetReleaseHandle()
            .SetCheckInternetReachability()
            .SetCancellationToken(cancellationToken)
            .SetProgress(progress)
            .SetTimeOut(Settings.Timeout)
            .WaitAsync();

    public void ClearCache(AssetKey key)
    {
        Clear().Forget();

        async Task Clear() => ClearCache(await key.GetResourceLocation());
    }

    public void ClearCache(ResourceLocation? resourceLocation)
    {
        if (resourceLocation is not null)
            ClearCache([resourceLocation]);
    }

    public void ClearCache(IReadOnlyList<ResourceLocation>? resourceLocations)
    {
        if (resourceLocations is not null)
            Addressables.ClearCache(resourceLocations);
    }

    /// <summary>
    /// Returns the locations that this device needs: the given ones that are the same for all tiers of devices, and those that carry both the label
    /// and this device's tier.
    /// </summary>
    public async Task<List<ResourceLocation>> GetTierResourceLocations(string label, IReadOnlyList<ResourceLocation> resourceLocations) =>
    [
        .. resourceLocations.Where(l => !AssetManagementConfig.IsAssetTiered(l.PrimaryKey)),
        .. await ResourceLocations.GetAsync([label, AssetManagementConfig.CurrentTierLabel ?? ""]),
    ];
}
