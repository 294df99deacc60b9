namespace Lumora.Events;

/// <summary>
/// A counter that slides in beside the board when the player has gained something in an event, shows the new number and leaves again.
/// </summary>
public interface IEventWidget
{
    /// <summary>Raised when the counter begins to slide in. <see cref="ShowY"/> has been set before.</summary>
    event Action<IEventWidget>? ShowStarted;
    event Action<IEventWidget>? Hidden;

    /// <summary>The y position of the counter on screen. While it is hidden, this is its last position.</summary>
    float ShowY { get; }

    /// <summary>Called once when the event begins that the counter belongs to.</summary>
    void Init();
    /// <param name="posY">The y position of the row to use, unless the widget is on screen already.</param>
    /// <param name="delay">Seconds to wait before counting, while something still flies to the widget.</param>
    Task Update(float posY, float delay);
}
