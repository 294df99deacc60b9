using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Loads one address: the shared asset or, when a component is asked for, a new instance.</summary>
public sealed class LoadingHandler(AssetKey assetKey) : Job<LoadingHandler>
{
    /// <summary>Loads the asset and asks the resolver after each failure. Without a resolver, a failure gives null and is not logged.</summary>
    public async Task<T?> LoadAsync<T>() where T : EngineObject
    {
        while (true)
        {
            try
            {
                return await Load<T>();
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                if (!HasResolver)
                    return null;
                if (!await IsRetryWanted())
                    throw;
            }
        }
    }

    /// <summary>Makes one attempt to load the asset. A failure is thrown.</summary>
    public async Task<T?> Load<T>() where T : EngineObject
    {
        var location = await assetKey.GetResourceLocation();
        return typeof(T).IsSubclassOf(typeof(Component))
            ? await Assets.InstantiateAsync<T>(location, ProgressTracker, Token)
            : await Assets.LoadAsync<T>(location, ProgressTracker, Token);
    }
}
