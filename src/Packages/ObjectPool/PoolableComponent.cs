using Engine;

namespace Velmoran.ObjectPool;

/// <summary>Stands on every object of a pool and knows its key.</summary>
public abstract class PoolableComponent<TKey> : Component
{
    private IReceivable? _receivable;
    private IReleasable? _releasable;

    public TKey Key { get; private set; } = default!;
    /// <summary>Whether the object waits in the pool, where nobody may use it.</summary>
    public bool InPool { get; private set; }

    protected virtual void OnCreate() { }
    protected virtual void OnReceived() { }
    protected virtual void OnReleased() { }

    internal void Create(TKey key, bool inPool)
    {
        (Key, InPool) = (key, inPool);
        Object.SetActive(!inPool);
        Get<ICreatable>()?.OnCreated();
        _receivable = Get<IReceivable>();
        _releasable = Get<IReleasable>();
        OnCreate();
    }

    internal void Received()
    {
        InPool = false;
        Object.BeginUse();
        Object.SetActive(true);
        _receivable?.OnReceived();
        OnReceived();
    }

    internal void Released()
    {
        InPool = true;
        // Comes before the callbacks, or an old flow could write into the next user's object.
        Object.EndUse();
        _releasable?.OnReleased();
        Object.SetActive(false);
        OnReleased();
    }
}
