using System.Numerics;
using Engine;

namespace Velmoran.AssetManagement;

// Positions and rotations are those in the world, also below a parent. To release an instance, destroy it.
public static partial class Assets
{
    public static Task<SceneObject> InstantiateAsync(AssetKey key, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default) =>
        InstantiateAsync(key, Vector3.Zero, Quaternion.Identity, null, progressTracker, cancellationToken);

    public static async Task<SceneObject> InstantiateAsync(AssetKey key, Vector3 position, Quaternion rotation, Transform? parent = null, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default) =>
        await InstantiateAsync(await key.GetExistingLocation(), position, rotation, parent, progressTracker, cancellationToken);

    public static async Task<SceneObject> InstantiateAsync(ResourceLocation? resourceLocation, Vector3 position, Quaternion rotation, Transform? parent = null, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default)
    {
        var isDownloaded = await DownloadManager.IsDownloaded(resourceLocation, cancellationToken);
        using var scope = new BackgroundContentLoadingScope(cancel: !isDownloaded);
        if (!isDownloaded)
            await DownloadManager.DownloadDependenciesAsync(resourceLocation, cancellationToken, progressTracker);

        var instance = await Addressables.Instantiate(resourceLocation, position, rotation, parent == null ? null : parent.Object).Handle()
            .SetProgress(progressTracker)
            .SetCancellationToken(cancellationToken)
            .SetCheckInternetReachability(!isDownloaded)
            .SetTimeOut(Settings.Timeout)
            .SetIsDownloaded(isDownloaded)
            .WaitAsync();
        // The wait may succeed in the frame in which it was cancelled. Its caller does not expect an instance any more.
        if (cancellationToken.IsCancellationRequested)
        {
            Addressables.ReleaseInstance(instance);
            throw new OperationCanceledException(cancellationToken);
        }
        instance.Add<ReleaseOnDestroy>();
        return instance;
    }

    // The generic methods return the component on the new object, or null when its template has none. The object stays in both cases.

    public static Task<T?> InstantiateAsync<T>(AssetKey key, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default) where T : class =>
        InstantiateAsync<T>(key, Vector3.Zero, Quaternion.Identity, null, progressTracker, cancellationToken);

    public static async Task<T?> InstantiateAsync<T>(AssetKey key, Vector3 position, Quaternion rotation, Transform? parent = null, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default) where T : class =>
        (await InstantiateAsync(key, position, rotation, parent, progressTracker, cancellationToken)).Get<T>();

    public static Task<T?> InstantiateAsync<T>(ResourceLocation? resourceLocation, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default) where T : class =>
        InstantiateAsync<T>(resourceLocation, Vector3.Zero, Quaternion.Identity, null, progressTracker, cancellationToken);

    public static async Task<T?> InstantiateAsync<T>(ResourceLocation? resourceLocation, Vector3 position, Quaternion rotation, Transform? parent = null, IProgress<float>? progressTracker = null, CancellationToken cancellationToken = default) where T : class =>
        (await InstantiateAsync(resourceLocation, position, rotation, parent, progressTracker, cancellationToken)).Get<T>();

    /// <summary>Releases an instance when it is destroyed, by whomever.</summary>
    internal sealed class ReleaseOnDestroy : Component
    {
        protected override void OnDestroy() => Addressables.ReleaseInstance(Object);
    }
}
