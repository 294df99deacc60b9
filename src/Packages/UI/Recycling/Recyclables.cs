
namespace Velmoran.UI;

/// <summary>Marks an element that a recycler lends and takes back. The class of the element is its key.</summary>
public interface IRecyclable;

public interface ICreatable : IRecyclable
{
    /// <summary>Called once, when the recycler has made the copy.</summary>
    void OnCreate();
}

public interface IReceivable : IRecyclable
{
    /// <summary>Called each time the recycler lends the element, when the element is active already.</summary>
    void OnReceived();
}

public interface IReleasable : IRecyclable
{
    /// <summary>Called each time the element comes back to its recycler, while it is still active. Its flows and tweens have ended.</summary>
    void OnReleased();
}
