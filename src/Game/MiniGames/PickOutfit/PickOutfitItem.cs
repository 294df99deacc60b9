/*
 * Holds one icon at a time and moves between empty and filled. DoShow fills an empty card, Change
 * swaps the icon on a filled one, and DoHide and Hide empty it again. The icon comes from a
 * factory and goes back to Recycler, and its presence is also what IsShowed reports. IsAds, set
 * with each icon, decides which frame is animated and which event a tap raises.
 */
using Lumora.Heroine;
using Lumora.Online;

namespace Lumora.MiniGames;

/// <summary>A card with one look, which is free or costs a video. It only shows the look and reports taps.</summary>
public sealed class PickOutfitItem : Component
{
    private const float FadeTime = 0.2f, Dimmed = 0.5f;
    private static readonly Color Clear = new(1, 1, 1, 0);

    [Stored] private BaseUiButton _button = null!;
    [Stored] private Transform _iconContainer = null!;
    [Stored] private Image _blocker = null!, _adsBlocker = null!;
    [Stored] private BaseUiAnimation _animator = null!, _regularAnimator = null!, _adsAnimator = null!;
    [Stored] private Transform _changeContainer = null!;
    /// <summary>The effect around a look that costs a video.</summary>
    [Stored] private ParticleSystem _vfx = null!;

    private BaseSkinIcon? _icon;
    private Tween? _fxTween;

    public event Action? Click;
    /// <summary>Raised when a look that costs a video is tapped, before the video.</summary>
    public event Action? ClickAds;

    public bool IsAds { get; private set; }
    public bool IsShowed => _icon != null;

    public async Task DoShow(BaseSkinIconFactory factory, bool ads, float delay)
    {
        // Until the delay is over the card still counts as not shown, because the icon is placed
        // afterwards.
        await Wait.Seconds(delay, Alive);
        _button.SetVisible(true);
        Place(factory);
        IsAds = ads;
        if (ads)
        {
            Analytics.TrackRewardedOffer(PickOutfitPanel.Video);
            // The turn repeats without end, so an earlier one is stopped before the field that
            // holds it is overwritten.
            _fxTween?.Kill();
            _fxTween = _vfx.Transform.TurnBy(360, 10).Loop(-1, LoopKind.Incremental).BindTo(this);
            _vfx.Play();
        }
        await Task.WhenAll(_animator.DoShow(0), (ads ? _adsAnimator : _regularAnimator).DoShow(0));
    }

    /// <summary>Shows another look on the same card. The task ends when the card can be tapped, while it may still swing a little.</summary>
    public async Task Change(BaseSkinIconFactory factory, bool ads, float delay)
    {
        await Wait.Seconds(delay, Alive);
        Place(factory);
        _changeContainer.Change();
        // The frames are swapped only if the price changes, so this must compare with the old
        // IsAds before it is overwritten below. From paid to free, ads is false and IsAds true:
        // the video frame leaves and the regular one appears.
        var frames = ads == IsAds ? Task.CompletedTask
            : ads ? Task.WhenAll(_adsAnimator.DoShow(0), _regularAnimator.DoHide(0))
            : Task.WhenAll(_adsAnimator.DoHide(0), _regularAnimator.DoShow(0));
        IsAds = ads;
        await Task.WhenAll(Dim(_blocker, 0), Dim(_adsBlocker, 0), frames);
    }

    public void ShowBlocker()
    {
        Dim(_blocker, Dimmed).Forget();
        if (IsAds)
            Dim(_adsBlocker, Dimmed).Forget();
    }

    public async Task DoHide()
    {
        _vfx.Clear();
        _vfx.Stop();
        await Task.WhenAll(Dim(_blocker, 0), Dim(_adsBlocker, 0), _animator.DoHide(0), _regularAnimator.DoHide(0), _adsAnimator.DoHide(0));
        // Emptying waits for the fades, since it takes the icon and the button away.
        Empty();
    }

    public void Hide()
    {
        _vfx.Clear();
        _vfx.Stop();
        _blocker.Color = _adsBlocker.Color = Clear;
        Empty();
        _animator.Hide();
        _adsAnimator.Hide();
        _regularAnimator.Hide();
    }

    /// <summary>
    /// Can be called repeatedly: the field is null after the first release, so the same icon is not
    /// given back twice.
    /// </summary>
    public void ReleaseIcon()
    {
        if (_icon != null)
            Recycler.Release(_icon);
        _icon = null;
    }

    /// <summary>
    /// IsAds is read at the moment of the tap, so this one handler stays right after Change has
    /// altered the price.
    /// </summary>
    protected override void OnWake() => _button.Click += () => (IsAds ? ClickAds : Click).Raise();
    protected override void OnDestroy() => ReleaseIcon();

    private void Place(BaseSkinIconFactory factory)
    {
        ReleaseIcon();
        _icon = factory.Get();
        _icon.Object.SetupToParent(_iconContainer.Object);
    }

    private void Empty()
    {
        _button.SetVisible(false);
        _fxTween?.Kill();
        _fxTween = null;
        ReleaseIcon();
    }

    private Task Dim(Image image, float alpha) => image.DOFade(alpha, FadeTime).BindTo(this).Ended(Alive);
}
