namespace Lumora.Merge;

/// <summary>The base of classes that observe a board for another feature, from the opening of the board's page until the page has closed.</summary>
public abstract class BaseGameObserver : IDisposable
{
    protected GameController GameController { get; private set; } = null!;

    public void AttachGameController(GameController controller)
    {
        GameController = controller;
        Subscribe();
    }

    public void Dispose()
    {
        Unsubscribe();
        GC.SuppressFinalize(this);
    }

    protected abstract void Subscribe();
    protected abstract void Unsubscribe();
}
