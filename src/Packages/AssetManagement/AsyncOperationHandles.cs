using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>The loads that the game holds, at most one for each location.</summary>
public sealed class AsyncOperationHandles
{
    private readonly Dictionary<ResourceLocation, OperationHandle> _handles = [];

    /// <summary>Holds a load. It takes the place of an earlier one without releasing that.</summary>
    public void Add<T>(ResourceLocation location, OperationHandle<T> handle) => _handles[location] = handle;

    public OperationHandle<T> Get<T>(ResourceLocation location) => (OperationHandle<T>)_handles[location];

    /// <summary>Returns the loaded asset, or null. A load that has no asset to show is forgotten, even if it still runs.</summary>
    public T? GetResult<T>(ResourceLocation location) where T : class
    {
        if (!_handles.TryGetValue(location, out var handle))
            return null;
        if (handle.IsValid && handle.ResultObject is T result && result.IsAlive())
            return result;
        _handles.Remove(location);
        return null;
    }

    public bool Contains(ResourceLocation location) => _handles.ContainsKey(location);

    public void Remove(ResourceLocation location) => _handles.Remove(location);

    public void Release(ResourceLocation location)
    {
        if (_handles.Remove(location, out var handle))
            handle.Release();
    }

    internal bool TryGet(ResourceLocation location, [NotNullWhen(true)] out OperationHandle? handle) => _handles.TryGetValue(location, out handle);
}
