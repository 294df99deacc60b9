
namespace Velmoran.UI;

/// <summary>Marks an element that a recycler lends and takes back. The class of the element is its key.</summary>
public interface IRecyclable;

public interface ICreatable : IRecyclable
{
    /// <summary>Called once, when the copy has been made.</summary>
    void OnCreate();
}

public interface IReceivable : IRecyclable
{
    /// <summary>Called each time the element is lent, when it is active already.</summary>
    void OnReceived();
}

public interface IReleasable : IRecyclable
{
    /// <summary>Called each time the element comes back, while it is still active. Its flows and tweens have ended.</summary>
    void OnReleased();
}
