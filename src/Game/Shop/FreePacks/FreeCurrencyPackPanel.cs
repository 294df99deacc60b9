/*
 * Shows one product's free pack as a card, while the base slot swaps its button and countdown.
 * SetUp must come first, because amount, placement and state are read from the product and
 * controller that it stores. SetInfoView derives the look from the controller and from whether a
 * video is available, and switches the button's collider. PlayVFX reads that collider later, so
 * the look has to be set before the effects start.
 */
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>A free pack in the shop. Its button is green while the pack is free, teal for a video and grey while there is none.</summary>
public sealed class FreeCurrencyPackPanel : FreePackSlot
{
    private const float HighlightDelay = 1;

    public sealed class Look
    {
        public Sprite Button = null!;
        public Color Outline;
        /// <summary>The card's background, for cards that change their colour too.</summary>
        public Sprite? Ground;
        public Color Name;
    }

    [Stored] private Image _buttonImage = null!;
    [Stored] private Image? _ground;
    [Stored] private Text _labelAmount = null!, _labelPrice = null!, _labelName = null!;
    [Stored] private ParticleSystem _glowVfx = null!, _ringVfx = null!;
    [Stored] private PunchScaleContainer _punchScale = null!;
    [Stored] private ShinyImageAnimation _buttonShine = null!;
    [Stored] private Look _freeLook = new(), _adLook = new(), _noActiveLook = new();

    private FreePackProduct _product = null!;
    /// <summary>
    /// Survives disabling, so OnEnable can start the effects again; StopVfx clears it.
    /// </summary>
    private bool _isGlowVfxPlaying;

    public override bool IsAd => FreePackController is { IsFreeAvailable: false, IsAdsAvailable: true };
    public RewardAdsPlacement Placement => _product.Currency == Currency.Bucks ? RewardAdsPlacement.add_bucks_in_shop : RewardAdsPlacement.add_gems_in_shop;

    /// <summary>
    /// Registers the pack as a shop pack, not a flow one, so the day's free reward counts beside
    /// the videos. The controller must be in place before ShowState, which reads it.
    /// </summary>
    public void SetUp(FreePackProduct product)
    {
        (_product, FreePackController) = (product, FreePacksManager.Add(product, isFlow: false));
        _labelName.Value = product.Name;
        ShowState();
    }

    /// <summary>Lets go of the pack that the panel shows.</summary>
    public void Clear()
    {
        StopVfx(false);
        // Without a controller the slot has no product id, so the base class's event handlers
        // ignore what they hear.
        FreePackController = null;
    }

    public void OnRewardCollected() => FreePackController?.OnRewardCollected();

    public override Task SetCommonState(bool withAnimation)
    {
        // A video pack is reported as offered only when a video can really be shown.
        if (IsAd && Placement.IsAvailable())
            Analytics.TrackRewardedOffer(Placement);
        return base.SetCommonState(withAnimation);
    }

    public override void StopVfx(bool withAnimation)
    {
        _isGlowVfxPlaying = false;
        _glowVfx.Stop(clear: !withAnimation);
        _ringVfx.Stop(clear: !withAnimation);
        _buttonShine.StopShine();
        _buttonShine.Reset();
        _punchScale.StopPunch(scale: true);
    }

    /// <summary>
    /// The ring has no rhythm of its own; it plays whenever the punch raises Scaled.
    /// </summary>
    protected override void OnWake() => _punchScale.Scaled += () => _ringVfx.Play();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_isGlowVfxPlaying)
            PlayVFX();
    }

    protected override void SetInfoView()
    {
        if (FreePackController is not { } controller)
            return;
        // Only a pack that waits for a video can miss one, so the free reward stays open without
        // any video.
        var isVideoMissing = IsAd && !Placement.IsAvailable();
        // The grey look is tested first. With the free reward taken and 3 videos left, the card is
        // grey during a pause and teal after it, if a video is available.
        var look = isVideoMissing || controller.IsOnCooldown ? _noActiveLook : IsAd ? _adLook : _freeLook;
        _labelAmount.ShowAmount(_product.GetRewardAmount(IsAd), _product.Currency);
        _labelPrice.Value = (!IsAd ? "" : isVideoMissing ? "<q=AdNoActive> " : "<q=Ad> ") + Texts.Common.FreeBig;
        _labelPrice.SetOutline(look.Outline);
        _buttonImage.Sprite = look.Button;
        // The collider ignores the cooldown, because the base class then hides the button behind
        // the countdown.
        Button.Collider!.Enabled = !isVideoMissing;
        // A card without a ground image keeps the colour of its name as well.
        if (_ground != null)
            (_ground.Sprite, _labelName.Color) = (look.Ground, look.Name);
    }

    protected override void PlayVFX()
    {
        // The effects would invite a tap on a button that cannot be tapped.
        if (!Button.Collider!.Enabled)
        {
            StopVfx(false);
            return;
        }
        _isGlowVfxPlaying = true;
        _glowVfx.Play();
        _buttonShine.StartShine(HighlightDelay);
        _punchScale.StartPunch(HighlightDelay);
    }
}
