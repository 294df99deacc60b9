using Engine;

public interface IUiAnimation
{
    void Hide();
    void Show();
    Task DoShow(float delay);
    Task DoHide(float delay);
}

/// <summary>
/// How a piece of a screen comes and goes: at once, or after a delay of the caller's and with a transition. A newer call
/// stops a running transition, whose task then ends like any other.
/// </summary>
public abstract class BaseUiAnimation : Component, IUiAnimation
{
    public abstract void Hide();
    public abstract void Show();
    public abstract Task DoShow(float delay);
    public abstract Task DoHide(float delay);

    /// <summary>For animations whose own delays can be skipped too.</summary>
    public virtual Task DoShowWithoutDelay() => DoShow(0);
}
