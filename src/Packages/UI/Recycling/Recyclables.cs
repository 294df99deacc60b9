
namespace Velmoran.UI;

/// <summary>Marks what a recycler hands out and takes back. The class that carries it is the key.</summary>
public interface IRecyclable;

public interface ICreatable : IRecyclable
{
    /// <summary>Once, when the copy has been made.</summary>
    void OnCreate();
}

public interface IReceivable : IRecyclable
{
    /// <summary>Each time somebody takes it, when it is active already.</summary>
    void OnReceived();
}

public interface IReleasable : IRecyclable
{
    /// <summary>Each time it comes back, while it is active still. Its flows and tweens have ended.</summary>
    void OnReleased();
}
