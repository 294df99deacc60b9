namespace Lumora.Data;

/// <summary>Watches one condition. It reports once when the condition becomes true, and then stops listening. If the condition is met at the
/// beginning, nothing is reported, so the owner must check <see cref="IsFeatureUnlocked"/> first.</summary>
public abstract class BaseFeatureTrigger : IDisposable
{
    public event Action? FeatureUnlocked;

    public bool IsFeatureUnlocked { get; private set; }

    /// <summary>Stops listening to the game. It may be called at any time, and more than once.</summary>
    public virtual void Unsubscribe() { }

    /// <summary>Removes all handlers, but goes on watching the condition.</summary>
    public void ClearEvent() => FeatureUnlocked = null;

    public void Dispose()
    {
        ClearEvent();
        Unsubscribe();
    }

    /// <returns>Whether the condition is or was met.</returns>
    protected bool UnlockIf(bool isMet)
    {
        if (isMet && !IsFeatureUnlocked)
        {
            Unsubscribe();
            IsFeatureUnlocked = true;
            FeatureUnlocked.Raise();
        }
        return IsFeatureUnlocked;
    }
}

public abstract class BaseGenericFeatureTrigger<T>(T data) : BaseFeatureTrigger where T : BaseTriggerData
{
    public T Data { get; } = data;
}
