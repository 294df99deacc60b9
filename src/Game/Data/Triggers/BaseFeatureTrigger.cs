namespace Lumora.Data;

/// <summary>
/// A condition, watched: it reports once when it becomes true and then listens to nothing any more. One that is met
/// when it is made tells nobody, so its owner looks at <see cref="IsFeatureUnlocked"/> first.
/// </summary>
public abstract class BaseFeatureTrigger : IDisposable
{
    public event Action? FeatureUnlocked;

    public bool IsFeatureUnlocked { get; private set; }

    /// <summary>Stops listening to the game. Harmless at any time.</summary>
    public virtual void Unsubscribe() { }

    /// <summary>Forgets who waits for it, but goes on listening.</summary>
    public void ClearEvent() => FeatureUnlocked = null;

    public void Dispose()
    {
        ClearEvent();
        Unsubscribe();
    }

    /// <returns>Whether the trigger is met now.</returns>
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
