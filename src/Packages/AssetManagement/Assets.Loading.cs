using System.Globalization;
using Engine;

namespace Velmoran.AssetManagement;

// Loads are not counted: an asset is held once for everybody, and one unload releases it for everybody.
public static partial class Assets
{
    /// <param name="key">An address or a reference. The result is null when it leads nowhere.</param>
    public static async Task<T?> LoadAsync<T>(object key, IProgress<float>? progress = null, CancellationToken cancellationToken = default) where T : EngineObject =>
        await LoadAsync<T>(await ResourceLocations.GetAsync(key), progress, cancellationToken);

    public static async Task<T?> LoadAsync<T>(ResourceLocation? location, IProgress<float>? progress = null, CancellationToken cancellationToken = default) where T : EngineObject
    {
        if (location is null)
            return null;
        if (AsyncOperationHandles.GetResult<T>(location) is { } loaded)
        {
            progress?.Report(1);
            return loaded;
        }

        var isDownloaded = await DownloadManager.IsDownloaded(location, cancellationToken);
        var handle = Addressables.Load<T>(location);
        using var scope = new BackgroundContentLoadingScope(cancel: !isDownloaded);
        // Added before the wait, because whoever loads or unloads the location meanwhile has to see this load.
        AsyncOperationHandles.Add(location, handle);
        return await handle.Handle()
            .SetProgress(progress)
            .SetCancellationToken(cancellationToken)
            .SetCheckInternetReachability(!isDownloaded)
            .SetIsDownloaded(isDownloaded)
            .SetTimeOut(Settings.Timeout)
            .SetOnComplete(asset => Keep(location, handle, asset))
            .WaitAsync();
    }

    /// <summary>
    /// Loads assets one after the other. After a failure the <see cref="ILoadingErrorResolver"/> decides whether that asset is tried again.
    /// </summary>
    public static async Task<T?[]> LoadAsync<T>(object[] keys, IProgress<float>? progress, ILoadingErrorResolver? resolver = null, CancellationToken cancellationToken = default) where T : EngineObject
    {
        var assets = new T?[keys.Length];
        var progresses = new Progresses("main", progress, keys.Length);
        for (var i = 0; i < keys.Length; i++)
        {
            var part = progresses.GetOrCreate(i.ToString(CultureInfo.InvariantCulture));
            while (true)
            {
                try
                {
                    assets[i] = await LoadAsync<T>(keys[i], part, cancellationToken);
                    break;
                }
                catch (Exception e) when (e is not OperationCanceledException && resolver is not null)
                {
                    await resolver.WaitForRetry();
                }
            }
        }
        return assets;
    }

    /// <summary>
    /// Holds the load of an asset, one for each. A second load that began while the first was under way is released, because an unload would leave it
    /// behind.
    /// </summary>
    private static void Keep<T>(ResourceLocation location, OperationHandle<T> handle, T asset) where T : EngineObject
    {
        if (AsyncOperationHandles.TryGet(location, out var held) && held != handle && held.IsValid && ReferenceEquals(held.ResultObject, asset))
        {
            handle.Release();
            return;
        }
        AsyncOperationHandles.Add(location, handle);
        ResourceLocations.AddLocation(asset, location);
    }

    /// <param name="obj">An asset that <see cref="LoadAsync{T}(object, IProgress{float}?, CancellationToken)"/> returned.</param>
    public static void Unload(EngineObject? obj)
    {
        if (obj != null)
            Unload(ResourceLocations.Get((object)obj));
    }

    public static void Unload(string? address)
    {
        if (!string.IsNullOrEmpty(address))
            Unload(ResourceLocations.Get(address));
    }

    public static void Unload(AssetReference? assetReference)
    {
        if (assetReference is not null)
            Unload(ResourceLocations.Get(assetReference));
    }

    public static void Unload(ResourceLocation? location)
    {
        if (location is null || !AsyncOperationHandles.TryGet(location, out var handle))
            return;
        if (handle.IsValid)
        {
            // An asset that is still loading stays for those who wait for it.
            if (!handle.ResultObject.IsAlive())
                return;
            ResourceLocations.RemoveLocation(handle.ResultObject);
        }
        AsyncOperationHandles.Release(location);
    }
}
