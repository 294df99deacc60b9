namespace Lumora;

/// <summary>Animates one property of a component between a shown and a hidden value.</summary>
public abstract class PropertyAnimation<T> : BaseUiAnimation where T : EasedParams, new()
{
    [Stored] private protected T _showParams = new();
    [Stored] private protected T _hideParams = new();

    public override void Show() => Put(_showParams);
    public override void Hide() => Put(_hideParams);
    public override Task DoShow(float delay) => After(delay, alive => Move(_showParams, alive));
    public override Task DoHide(float delay) => After(delay, alive => Move(_hideParams, alive));

    /// <summary>Stops the animations that must not run together with a new one.</summary>
    private protected virtual void Stop() => KillTweens();
    private protected abstract void Set(T to);
    private protected abstract Tween MoveTo(T to);

    private protected Task Move(T to, CancellationToken alive)
    {
        Stop();
        return MoveTo(to).After(to.Delay).With(to.Ease).Ended(alive);
    }

    private void Put(T to)
    {
        Stop();
        Set(to);
    }
}
