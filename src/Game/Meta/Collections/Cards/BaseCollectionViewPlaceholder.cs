namespace Lumora.Meta;

/// <summary>A place in the album's list. It holds a card only while a camera sees it, so that a long page keeps few cards alive.</summary>
[Needs(typeof(Image))]
public abstract class BaseCollectionViewPlaceholder : ListElement, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    /// <summary>The frame in which the last card was made. A frame makes only one, since a page that opens needs several.</summary>
    private static long _lastFrame;

    /// <summary>Whether a popup is closing. No new cards are made then, because nobody would see them.</summary>
    private bool _isClosing;

    /// <summary>The card in this place, or null while the place is out of sight.</summary>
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

    /// <summary>Loads the card if the place is in sight already, as one reused from another page is. Called once the content is known.</summary>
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
