namespace Lumora.MiniGames;

/// <summary>What changes on the scene as she gets clean.</summary>
public abstract class BaseShowerView : Component
{
    /// <summary>The game ends once all views are done.</summary>
    public bool IsCompleted { get; protected set; } = true;

    public abstract void Init();
    /// <summary>The curtain rises: done when it has shown how the washing became necessary.</summary>
    public virtual Task Open() => Task.CompletedTask;
    /// <param name="progress">1 is the goal.</param>
    public abstract void ProgressChanged(float progress);
}
