namespace Lumora.Meta;

/// <summary>A place in the album's list. It holds a card while a camera sees it, so that a long page keeps few of them alive.</summary>
[Needs(typeof(Image))]
public abstract class BaseCollectionViewPlaceholder : ListElement, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    /// <summary>The frame that has made the last card: a page that opens makes one in each.</summary>
    private static long _lastFrame;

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

    protected override void OnBecameVisible() => LoadInTurn().Forget();

    protected override void OnBecameInvisible() => Unload();

    private async Task LoadInTurn()
    {
        while (_lastFrame == Clock.Frame)
            await Wait.NextFrame(Alive);
        if (_isClosing || View != null || !Get<Image>()!.MeshRenderer.IsVisible)
            return;
        _lastFrame = Clock.Frame;
        View = Load();
        View.SetupToParent(this);
        View.Fade();
    }

    private void Unload()
    {
        if (View != null && Game.IsRunning)
            UIPool.Release(View);
        View = null;
    }

    private void OnPopupCloseStart(BasePopup popup) => _isClosing = true;
}
