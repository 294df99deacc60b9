namespace Velmoran.ObjectPool;

/// <summary>Marks a component that is told what its pool does. Only the first such component of an object is told.</summary>
public interface IPoolable;

public interface ICreatable : IPoolable
{
    /// <summary>Called once, when the pool has made the copy, which is still inactive.</summary>
    void OnCreated();
}

public interface IReceivable : IPoolable
{
    /// <summary>Called each time the pool lends the object, when the object is active already.</summary>
    void OnReceived();
}

public interface IReleasable : IPoolable
{
    /// <summary>Called each time the object comes back to its pool, while it is still active. Its flows and tweens have ended.</summary>
    void OnReleased();
}
