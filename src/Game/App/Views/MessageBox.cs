namespace Lumora;

/// <summary>The base of the game's message boxes. Unlike pages and popups, they do not remove an overlay that covers the screen. The first of a
/// series moves the top bar to its layer.</summary>
public abstract class MessageBox : BaseAddressableMessageBox
{
    /// <summary>An invisible button that covers the whole screen behind the window.</summary>
    [Stored] private BaseButton? _backCollider;
    [Stored] private BaseButton? _backButton;
    [Stored] private BaseUiAnimation? _popupAnimation;
    [Stored] private SoundClip? _popupOpenSound;
    [Stored] private SoundClip? _popupCloseSound;
    [Stored] private bool _autoShowTopBar = true;

    private readonly BoxBlur _blur = new();

    public BaseButton? BackCollider => _backCollider;
    public BaseButton? BackButton => _backButton;
    public BaseUiAnimation? PopupAnimation => _popupAnimation;

    /// <summary>Whether what lies behind the box is blurred.</summary>
    protected virtual bool BlurPopup => false;
    /// <summary>Whether the blur stays until the box has gone. Otherwise both fade together.</summary>
    protected virtual bool BlurOutlastsBox => false;

    public override void BackPressed()
    {
        if (_backButton != null || _backCollider != null)
            Close();
    }

    protected override void OnCreate()
    {
        if (_backButton != null)
            _backButton.Click += BackPressed;
        if (_backCollider != null)
            _backCollider.Click += BackPressed;
        if (_popupAnimation != null)
            _popupAnimation.Hide();
        Name = Name.Replace("(Clone)", "");
    }

    protected override void PlayAnimationOpen(View? previousView)
    {
        if (_autoShowTopBar && previousView == null)
            MainTopBar.MoveTo(LayerHelper.MessageBox);
        Position2D = default;
        PlayThen(DoShow, CompleteAnimationOpen);
    }

    protected override void PlayAnimationClose(View? nextView)
    {
        var lowersBar = _autoShowTopBar && !Param.IsChangeTopBarOnCloseDenied() && nextView == null;
        PlayThen(DoHide, () =>
        {
            // The bar moves only now, because what lies on the lower layer may have been blurred until here.
            if (lowersBar)
                MainTopBar.MoveTo(BasePopup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup);
            Position2D = new(1000);
            CompleteAnimationClose();
        });
    }

    protected virtual Task DoShow()
    {
        _popupOpenSound.PlaySound();
        return Task.WhenAll(
            _popupAnimation.DoShow(),
            BlurPopup ? _blur.Show() : Task.CompletedTask);
    }

    protected virtual async Task DoHide()
    {
        _popupCloseSound.PlaySound();
        var animation = _popupAnimation.DoHide();
        if (BlurOutlastsBox)
            await animation;
        await Task.WhenAll(animation, BlurPopup ? _blur.Hide() : Task.CompletedTask);
    }
}
