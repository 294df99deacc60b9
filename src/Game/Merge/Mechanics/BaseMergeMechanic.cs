namespace Lumora.Merge;

/// <summary>
/// The rules of one kind of token, or of the whole board. Made once with its controller; what it puts on the buses in
/// <see cref="Init"/> stays there. Its waits take <see cref="GameController.WhileOpen"/>.
/// </summary>
public abstract class BaseMergeMechanic
{
    protected GameContainer GameContainer { get; private set; } = null!;
    protected GameController Game => GameContainer.GameController!;
    protected MergeDataManager DataManager => GameContainer.MergeDataManager;

    /// <summary>During loading, before the game's managers are initialised.</summary>
    public virtual void Init(GameContainer gameContainer) => GameContainer = gameContainer;

    /// <summary>The page starts opening; the grid is still empty.</summary>
    public virtual void Subscribe() { }
    /// <summary>The grid has been filled.</summary>
    public virtual void OnPageOpenStart() { }
    public virtual void OnPageOpenComplete() { }
    /// <summary>The page has closed; the grid still stands.</summary>
    public virtual void Unsubscribe() { }
    public virtual void OnPageCloseComplete() { }
}
