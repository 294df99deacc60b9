namespace Lumora.Merge;

/// <summary>Watches a board for another feature, from one opening of its page to the closing.</summary>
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
