using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The tile of the running dynamic offer, in the place of the invitation to the room. Its bar empties and changes colour.</summary>
public sealed class DynamicOfferNotificationView : BaseMetaMergeNotification
{
    public const string PoolKey = "DynamicOfferNotificationView";

    private const float TickTime = 1, EffectsInTime = 0.5f, EffectsOutTime = 0.7f;

    [Stored] private DynamicOfferRewardView _reward = null!;
    [Stored] private ProgressBar _progressBar = null!;
    [Stored] private Image _fillImage = null!;
    /// <summary>The colour of the bar, by the share of the time that is left.</summary>
    [Stored] private Gradient _gradient = null!;
    /// <summary>The sparks at the end of the bar's fill.</summary>
    [Stored] private ParticleSystemHueChanger _edge = null!;
    [Stored] private FadeGroup _effects = null!;

    private Tween? _progressBarColorTween;
    private bool _firstTick;

    public DynamicOfferNotificationView() => Type = MetaMergeNotificationView.NotificationType.DynamicOffer;

    public static event Action? Showed;

    public BaseDynamicOffer? Offer { get; private set; }

    /// <summary>Shows the current offer. There must be one.</summary>
    public void InitData()
    {
        Offer = DynamicOffersManager.CurrentOffer!;
        Offer.TimerTicked += OnTick;
        _firstTick = true;
        ShowTime(Offer.TimeLeft, animated: false);
        _reward.Show(Offer);
    }

    public void DisposeData()
    {
        Offer?.TimerTicked -= OnTick;
        Offer = null;
        _reward.Cancel();
    }

    public override void Show()
    {
        base.Show();
        _effects.SetAlpha(1);
        Showed.Raise();
    }

    public override void Hide()
    {
        base.Hide();
        _effects.SetAlpha(0);
    }

    public override async Task DoShow()
    {
        // A tick may have come while the tile waited for its place.
        _firstTick = true;
        await base.DoShow();
        Showed.Raise();
    }

    public override Task DoHide()
    {
        _effects.SetAlpha(1);
        _effects.Fade(0, EffectsOutTime, FadeElements.All);
        return base.DoHide();
    }

    protected override void OnDestroy()
    {
        Offer?.TimerTicked -= OnTick;
        base.OnDestroy();
    }

    private void OnTick(TimeSpan left)
    {
        if (_firstTick)
            _effects.Fade(1, EffectsInTime, FadeElements.All);
        _firstTick = false;
        ShowTime(left, animated: true);
    }

    private void ShowTime(TimeSpan left, bool animated)
    {
        var share = ((float)left.TotalSeconds / Math.Max(1, Offer!.Duration)).Clamp01();
        var color = _gradient.Evaluate(share);
        _edge.SetHueFromColor(color);
        _edge.Transform.SetLocalPositionX((share - 0.5f) * _fillImage.Size.X);
        _progressBar.SetValue(share, animated);
        _progressBarColorTween?.Kill();
        if (animated)
            _progressBarColorTween = _fillImage.DOColor(color, TickTime);
        else
            _fillImage.Color = color;
    }
}
