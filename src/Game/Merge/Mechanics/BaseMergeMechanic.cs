namespace Lumora.Merge;

/// <summary>
/// The rules of one kind of token, or of the whole board. A mechanic is created once with its controller, and what it puts on the buses in
/// <see cref="Init"/> stays there. Its waits take <see cref="GameController.WhileOpen"/>.
/// </summary>
public abstract class BaseMergeMechanic
{
    protected GameContainer GameContainer { get; private set; } = null!;
    protected GameController Game => GameContainer.GameController!;
    protected MergeDataManager DataManager => GameContainer.MergeDataManager;

    /// <summary>Prepares the mechanic while the game is loading, before the game's managers are initialised.</summary>
    public virtual void Init(GameContainer gameContainer) => GameContainer = gameContainer;

    /// <summary>Called when the page starts opening. The grid is still empty.</summary>
    public virtual void Subscribe() { }
    /// <summary>Called when the grid has been filled.</summary>
    public virtual void OnPageOpenStart() { }
    public virtual void OnPageOpenComplete() { }
    /// <summary>Called when the page has closed. The grid is still there.</summary>
    public virtual void Unsubscribe() { }
    public virtual void OnPageCloseComplete() { }
}
