/*
 * Holds one address or reference and passes creation and unloading on to Assets, which lists the
 * instance under that key. The result is kept in Asset, from which UnloadAsset learns what to
 * unload.
 */
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Creates and unloads the one instance of an address or a reference.</summary>
[Obsolete("Use Assets.InstantiateAsync")]
public sealed class AssetCreator<T> where T : Component
{
    public AssetCreator(string assetKey) => AssetKey = assetKey;
    public AssetCreator(AssetReference assetReference) => AssetReference = assetReference;

    public string? AssetKey { get; }
    public AssetReference? AssetReference { get; }
    public T? Asset { get; set; }
    /// <summary>Cancels the creation. Unloading the asset cancels it for good.</summary>
    public CancellationTokenSource CancellationTokenSource { get; } = new();

    public T? CreateAsset() => Asset = string.IsNullOrEmpty(AssetKey) ? Assets.CreateAsset<T>(AssetReference!) : Assets.CreateAsset<T>(AssetKey);

    public async Task<T?> CreateAssetAsync()
    {
        // Checked before the creation starts, so that no new instance is begun after an unload.
        CancellationTokenSource.Token.ThrowIfCancellationRequested();
        var creation = string.IsNullOrEmpty(AssetKey) ? Assets.CreateAssetAsync<T>(AssetReference!) : Assets.CreateAssetAsync<T>(AssetKey);
        // When the wait is cancelled it throws, and Asset keeps the value it had.
        return Asset = await creation.WaitAsync(CancellationTokenSource.Token);
    }

    public void UnloadAsset(bool unloadHandle = true)
    {
        // Comes before the null check, because a CreateAssetAsync that still waits has not set
        // Asset yet and must be ended too.
        CancellationTokenSource.Cancel();
        if (Asset is null)
            return;
        if (string.IsNullOrEmpty(AssetKey))
            Assets.UnloadAsset(Asset, AssetReference!, unloadHandle);
        else
            Assets.UnloadAsset(Asset, AssetKey, unloadHandle);
    }
}
