namespace Lumora;

/// <summary>The base of the game's popups. Opening one removes the overlay that covers the screen, blurs the page and moves the top bar to the
/// popup's layer.</summary>
public abstract class Popup : BaseAddressablePopup
{
    /// <summary>An invisible button that covers the whole screen behind the window.</summary>
    [Stored] private BaseButton? _backCollider;
    [Stored] private BaseButton? _backButton;
    [Stored] private BaseUiAnimation? _popupAnimation;
    [Stored] private SoundClip? _popupOpenSound;
    [Stored] private SoundClip? _popupCloseSound;
    [Stored] private bool _autoShowTopBar = true;
    [Stored] private bool _showBlur = true;

    private bool _isFollowed;

    public BaseUiAnimation? PopupAnimation => _popupAnimation;
    public BaseButton? BackCollider => _backCollider;
    /// <summary>The button that closes the popup. Popups override it if that stands somewhere else.</summary>
    public virtual BaseButton? BackButton => _backButton;

    public static Task CloseAllAsync()
    {
        var done = new TaskCompletionSource();
        CloseAll(() => done.TrySetResult());
        return done.Task;
    }

    /// <summary>Closes the popup as soon as it has fully opened. Its own buttons call this, and they can be pressed before that.</summary>
    public override void Close() => CloseOnceOpen().Forget();

    /// <summary>Closes the popup if it has a close button. Without one, neither the back key nor a tap beside the window closes it.</summary>
    public override void BackPressed()
    {
        if (_backButton != null)
            Close(Type);
    }

    protected virtual void OnBackColliderClicked() => BackPressed();

    protected override void OnCreate()
    {
        if (_backButton != null)
            _backButton.Click += BackPressed;
        if (_backCollider != null)
            _backCollider.Click += OnBackColliderClicked;
        if (_popupAnimation != null)
            _popupAnimation.Hide();
        Name = Name.Replace("(Clone)", "");
    }

    protected override void PlayAnimationOpen(View? previousView)
    {
        if (_autoShowTopBar)
            MainTopBar.MoveTo(LayerHelper.Popup);
        Position2D = default;
        PlayThen(DoShow, CompleteAnimationOpen);
    }

    protected override void PlayAnimationClose(View? nextView)
    {
        // If another popup takes this one's place, the next view is this popup itself, and the bar stays up.
        var lowersBar = _autoShowTopBar && !Param.IsChangeTopBarOnCloseDenied() && (nextView == null || nextView.ViewState == ViewState.Closed);
        _isFollowed = nextView == this || Stack.Count > 0;
        PlayThen(DoHide, () =>
        {
            // The bar moves only now, because what lies on the page's layer has been blurred until here.
            if (lowersBar)
                MainTopBar.MoveTo(LayerHelper.Page);
            Position2D = new(1000);
            CompleteAnimationClose();
        });
    }

    protected virtual Task DoShow()
    {
        _popupOpenSound.PlaySound();
        return Task.WhenAll(
            Fade.Hide(0.5f),
            _showBlur && VisualEffect.Blur is { } blur ? blur.StartEffectAsync(LayerHelper.Page) : Task.CompletedTask,
            _popupAnimation.DoShow());
    }

    protected virtual Task DoHide()
    {
        _popupCloseSound.PlaySound();
        return Task.WhenAll(StopBlur(), _popupAnimation.DoHide());
    }

    private async Task CloseOnceOpen()
    {
        if (ViewState == ViewState.Opening)
            await Wait.Until(() => ViewState != ViewState.Opening, Alive);
        Close(Type);
    }

    private Task StopBlur()
    {
        if (VisualEffect.Blur is not { } blur)
            return Task.CompletedTask;
        if (!_isFollowed)
            return blur.StopEffectAsync(LayerHelper.Page);
        StopBlurUnlessFollowed(blur).Forget();
        return Task.CompletedTask;
    }

    /// <summary>Ends the blur after half a second, unless another popup has opened that needs it. Otherwise the sharp page would flash between two
    /// popups.</summary>
    private static async Task StopBlurUnlessFollowed(GaussianBlur blur)
    {
        await Wait.Seconds(0.5, Game.Running);
        if (Top is not Popup { _showBlur: true })
            blur.StopEffect(LayerHelper.Page, null);
    }
}
