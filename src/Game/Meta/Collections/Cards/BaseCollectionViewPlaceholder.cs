namespace Lumora.Meta;

/// <summary>A place in the album's list. It holds a card while a camera sees it, so that a long page keeps few of them alive.</summary>
[Needs(typeof(Image))]
public abstract class BaseCollectionViewPlaceholder : ListElement, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    /// <summary>A popup goes: no new card is worth its time.</summary>
    private bool _isClosing;

    /// <summary>None while it is out of sight.</summary>
    public BaseCollectionView? View { get; private set; }

    public void OnReceived()
    {
        Transform.LocalScale = Vector3.One;
        BasePopup.CloseStart += OnPopupCloseStart;
    }

    public void OnReleased()
    {
        BasePopup.CloseStart -= OnPopupCloseStart;
        Unload();
        _isClosing = false;
    }

    protected abstract BaseCollectionView Load();

    protected static T Take<T>() where T : BaseCollectionView => UIPool.Get<T>(typeof(T).Name)!;

    /// <summary>To be called when it knows what it is for: one that comes straight from another page has been seen already.</summary>
    protected void LoadIfVisible()
    {
        if (Get<Image>()!.MeshRenderer.IsVisible)
            OnBecameVisible();
    }

    protected override void OnBecameVisible()
    {
        if (_isClosing || View != null || !Object.Active)
            return;
        View = Load();
        View.SetupToParent(this);
        View.Fade();
    }

    protected override void OnBecameInvisible() => Unload();

    private void Unload()
    {
        if (View != null && Game.IsRunning)
            UIPool.Release(View);
        View = null;
    }

    private void OnPopupCloseStart(BasePopup popup) => _isClosing = true;
}
