namespace Lumora.MiniGames;

/// <summary>A part of the bath's scene that changes while Nola gets clean.</summary>
public abstract class BaseShowerView : Component
{
    /// <summary>Whether the view has finished. The game ends when all its views have.</summary>
    public bool IsCompleted { get; protected set; } = true;

    public abstract void Init();
    /// <summary>Plays the beginning of the scene, which shows why Nola needs a bath. Called when the loading screen disappears.</summary>
    public virtual Task Open() => Task.CompletedTask;
    /// <summary>Called when Nola has become cleaner, and when she is clean.</summary>
    /// <param name="progress">How far the washing has come. The goal is 1.</param>
    public abstract void ProgressChanged(float progress);
}
