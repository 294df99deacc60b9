namespace Lumora;

public interface IUiAnimation
{
    void Hide();
    void Show();
    Task DoShow(float delay);
    Task DoHide(float delay);
}

/// <summary>The base of animations that show and hide something. Show and Hide apply the final state at once, DoShow and DoHide animate towards it. A
/// new call continues from where the previous animation stands, and the task of that one completes.</summary>
public abstract class BaseUiAnimation : Component, IUiAnimation
{
    public abstract void Hide();
    public abstract void Show();
    /// <param name="delay">A delay in seconds of game time, in addition to that of the animation's settings.</param>
    public abstract Task DoShow(float delay);
    /// <inheritdoc cref="DoShow"/>
    public abstract Task DoHide(float delay);
    /// <summary>Shows the object without the delay of the animation's settings, if the class supports that.</summary>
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

    /// <summary>Plays an animation after a delay. If that is 0 or less, the animation has begun when the call returns. A later call does not cancel
    /// one that still waits. The task also completes when the object is released, so that no screen stays half open.</summary>
    protected Task After(float delay, Func<CancellationToken, Task> play)
    {
        var alive = Alive;
        return Play().DoneWith(alive);

        async Task Play()
        {
            // The delay is cut to whole milliseconds, because 0.3f is slightly more than 0.3.
            await Wait.Seconds((int)(delay * 1000) / 1000.0, alive);
            await play(alive);
        }
    }
}
