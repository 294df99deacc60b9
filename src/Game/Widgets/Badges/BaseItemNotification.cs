namespace Lumora;

/// <summary>The number behind a badge. It is calculated from the state of the game and never saved, and it exists as long as the game runs.</summary>
public abstract class BaseItemNotification
{
    /// <summary>Raised when the amount has changed, but not when it was only calculated again.</summary>
    public event Action? ValueChanged;

    public int Amount
    {
        get;
        protected set
        {
            if (field == value)
                return;
            field = value;
            ValueChanged.Raise();
        }
    }

    public BaseItemNotification Init()
    {
        Recalculate();
        Subscribe();
        return this;
    }

    protected abstract void Subscribe();
    protected abstract void Recalculate();
}
