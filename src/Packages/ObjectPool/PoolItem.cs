using Engine;

namespace Velmoran.ObjectPool;

/// <summary>A template of a pool and how many copies are made in advance.</summary>
public abstract class PoolItem
{
    public uint Count;
    public SceneObject? SceneObject;
    /// <summary>In place of <see cref="SceneObject"/>, the address of a template that is read when it is first needed.</summary>
    public string? Later;

    internal bool HasTemplate => SceneObject != null || !string.IsNullOrEmpty(Later);
    internal SceneObject Template => SceneObject ??= Resources.Load<SceneObject>(Later!) ?? throw new InvalidOperationException($"There is no template {Later}");
}

public abstract class PoolItem<TKey> : PoolItem
{
    public TKey Key = default!;
}
