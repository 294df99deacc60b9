namespace Lumora;

public interface IUiAnimation
{
    void Hide();
    void Show();
    Task DoShow(float delay);
    Task DoHide(float delay);
}

/// <summary>
/// Show and Hide bring the object to its end state at once, DoShow and DoHide lead it there. A new call takes over
/// from the running one where that stands, and whoever awaited the old one goes on.
/// </summary>
public abstract class BaseUiAnimation : Component, IUiAnimation
{
    public abstract void Hide();
    public abstract void Show();
    /// <param name="delay">Scaled seconds, on top of the delay in the animation's own settings.</param>
    public abstract Task DoShow(float delay);
    /// <inheritdoc cref="DoShow"/>
    public abstract Task DoHide(float delay);
    /// <summary>Skips the animation's own delay too, where a class says so.</summary>
    public virtual Task DoShowWithoutDelay() => DoShow(0);

    public void Switch(bool isShown, bool animated)
    {
        if (animated)
            (isShown ? DoShow(0) : DoHide(0)).Forget();
        else if (isShown)
            Show();
        else
            Hide();
    }

    /// <summary>
    /// Zero or less is no wait: the first step has happened when the call returns. No later call takes back one that
    /// still waits. It is done as well when this object goes away, so that no screen stays half open.
    /// </summary>
    protected Task After(float delay, Func<CancellationToken, Task> play)
    {
        var alive = Alive;
        return Play().DoneWith(alive);

        async Task Play()
        {
            // Whole milliseconds: 0.3f is a little more than 0.3.
            await Wait.Seconds((int)(delay * 1000) / 1000.0, alive);
            await play(alive);
        }
    }
}
