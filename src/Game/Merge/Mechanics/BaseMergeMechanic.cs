namespace Lumora.Merge;

/// <summary>
/// The base of all mechanics. A mechanic contains the rules of one kind of token, or of something else on the board. It is created once with the
/// board's controller, and listeners that it adds in <see cref="Init"/> stay. Its waits take <see cref="GameController.WhileOpen"/>.
/// </summary>
public abstract class BaseMergeMechanic
{
    protected GameContainer GameContainer { get; private set; } = null!;
    protected GameController Game => GameContainer.GameController!;
    protected MergeDataManager DataManager => GameContainer.MergeDataManager;

    /// <summary>Prepares the mechanic while the game is loading, before the game's managers are initialised.</summary>
    public virtual void Init(GameContainer gameContainer) => GameContainer = gameContainer;

    /// <summary>Called when the board's page starts opening. There are no tokens on the board yet.</summary>
    public virtual void Subscribe() { }
    /// <summary>Called when the tokens have been put on the board, while its page is opening.</summary>
    public virtual void OnPageOpenStart() { }
    public virtual void OnPageOpenComplete() { }
    /// <summary>Called when the board's page has closed. The tokens are still there.</summary>
    public virtual void Unsubscribe() { }
    public virtual void OnPageCloseComplete() { }
}
