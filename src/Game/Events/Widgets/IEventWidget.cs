namespace Lumora.Events;

/// <summary>What slides in beside the board when an event has counted something, shows it, and leaves.</summary>
public interface IEventWidget
{
    /// <summary>It has its row by then.</summary>
    event Action<IEventWidget>? ShowStarted;
    event Action<IEventWidget>? Hidden;

    /// <summary>Where it stands, or stood last.</summary>
    float ShowY { get; }

    /// <summary>Once, when its event begins.</summary>
    void Init();
    /// <param name="posY">Its row, unless it is on screen already.</param>
    /// <param name="delay">Before it counts: something is still flying there.</param>
    Task Update(float posY, float delay);
}
