namespace Velmoran.ObjectPool;

/// <summary>Marks what takes part in pooling. Only the first such component of an object is told.</summary>
public interface IPoolable;

public interface ICreatable : IPoolable
{
    /// <summary>Once, when the pool has made the copy, which is inactive still.</summary>
    void OnCreated();
}

public interface IReceivable : IPoolable
{
    /// <summary>Each time somebody takes it, when it is active already.</summary>
    void OnReceived();
}

public interface IReleasable : IPoolable
{
    /// <summary>Each time it comes back, while it is active still. Its flows and tweens have ended.</summary>
    void OnReleased();
}
