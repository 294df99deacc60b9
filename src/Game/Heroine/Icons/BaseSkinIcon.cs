namespace Lumora.Heroine;

/// <summary>The picture on the card of a look or of furniture. It comes from the <see cref="Recycler"/> and goes back there.</summary>
public abstract class BaseSkinIcon : Element, Velmoran.UI.IReceivable, Velmoran.UI.IReleasable
{
    protected const float FadeTime = 0.25f;

    [Stored] private BaseUiAnimation? _selectionAnimator;

    public void SetSelected(bool selected, bool animated)
    {
        if (_selectionAnimator != null)
            _selectionAnimator.Switch(selected, animated);
    }

    public abstract void SetLockedState();
    public abstract void SetUnlocked();
    public abstract void OnReceived();
    public abstract void OnReleased();
}
