namespace Lumora.Events;

/// <summary>A widget that slides in beside the board when an event has counted something, shows the new count and leaves.</summary>
public interface IEventWidget
{
    /// <summary>Raised when the widget begins to slide in. <see cref="ShowY"/> is set by then.</summary>
    event Action<IEventWidget>? ShowStarted;
    event Action<IEventWidget>? Hidden;

    /// <summary>The y position of the widget's row. While the widget is hidden, that of its last row.</summary>
    float ShowY { get; }

    /// <summary>Called once, when the widget's event begins.</summary>
    void Init();
    /// <param name="posY">The y position of the row to use, unless the widget is on screen already.</param>
    /// <param name="delay">Seconds to wait before counting, while something still flies to the widget.</param>
    Task Update(float posY, float delay);
}
