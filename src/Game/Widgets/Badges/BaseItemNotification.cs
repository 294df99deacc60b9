namespace Lumora;

/// <summary>The number behind a badge. It is worked out from the game's state, never stored, and lives as long as the game runs.</summary>
public abstract class BaseItemNotification
{
    /// <summary>Only when the amount is another one.</summary>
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
