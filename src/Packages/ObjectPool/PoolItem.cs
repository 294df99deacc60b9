using Engine;

namespace Velmoran.ObjectPool;

/// <summary>A template of a pool and how many copies are made in advance.</summary>
public abstract class PoolItem
{
    public uint Count;
    public SceneObject? SceneObject;
}

public abstract class PoolItem<TKey> : PoolItem
{
    public TKey Key = default!;
}
