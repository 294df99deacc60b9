/*
 * Carries one option card from filling to release. SetData picks a Look, which fixes the pooled
 * button or price icon and the action that takes the option, and leaves the card untappable until
 * Show or DoShow. Hide and DoHide end in Empty, which gives the button and the icon back. Choices
 * leave the card as events, which ThreeOptionsPanel passes to its page with the card's index. In
 * the default flow the card's own button starts the action, in the others ForceClick does.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.House;

/// <summary>
/// One card of a <see cref="ThreeOptionsPanel"/>. A tap on it tries the option, and its button takes it. Outside the default flow it has no button,
/// and shows only the kind of its price.
/// </summary>
public sealed class OptionElement : Element
{
    /// <summary>
    /// PoolId matters only in the default flow, IconType and IsSpecial only outside it. Action
    /// serves both.
    /// </summary>
    private readonly record struct Look(string PoolId, Action Action, string IconType = "", bool IsSpecial = false);

    [Stored] private Transform _iconContainer = null!;
    [Stored] private BaseButton _previewButton = null!;
    [Stored] private Transform _buttonContainer = null!;
    [Stored] private DiscountBadge _discountBadge = null!;
    [Stored] private BaseUiAnimation _discountBadgeAnimation = null!, _selectionAnimation = null!, _animation = null!;
    [Stored] private bool _isLinearFlowForcedClick;
    /// <summary>The glow around the card. Its object has a <see cref="FadeGroup"/> as well.</summary>
    [Stored] private ParticleSystem? _glowVfx;
    [Stored] private Image _backImage = null!;
    [Stored] private Sprite _defaultBackSprite = null!, _specialBackSprite = null!;
    [Stored] private SerializedDictionary<string, SceneObject> _iconTypes = [];

    private BaseSkinIcon? _skinIcon;
    private Action? _currentAction;

    public event Action<OptionElement>? PreviewClick, BuyClick, BuyWithDiscountClick, SelectClick, FreeClick, AdClick;

    public OptionElementData Data { get; set; } = null!;
    public OptionElementButton? Button { get; set; }
    public BaseButton PreviewButton => _previewButton;
    public DiscountBadge DiscountBadge => _discountBadge;

    public void SetData(OptionElementData data)
    {
        Data = data;
        // The old button and icon go back to their pools before the fields are overwritten, since
        // the card would otherwise lose its only reference to them.
        Empty();
        var look = LookOf(data);
        _currentAction = look.Action;
        if (ConstantsConfig.IsDefaultFlow)
            TakeButton(look.PoolId);
        else
            ShowPriceKind(look);
        _skinIcon = data.Icon;
        _skinIcon.Object.SetupToParent(_iconContainer.Object);

        // A discount switches the badge's object on, but HideSelection below hides it again
        // through its animation. It appears only while the card is selected.
        _discountBadge.Object.SetActive(data.Discount.HasValue);
        if (data.Discount is { } discount)
            _discountBadge.SetData(data.Price, discount, data.DiscountAnchor);
        HideSelection();
        SetTappable(false);
    }

    /// <summary>
    /// Passing force gets a click past _isLinearFlowForcedClick, which outside the default flow
    /// holds back any other click unless the card is an ad.
    /// </summary>
    public void ForceClick() => InvokeAction(force: true);

    public void Show()
    {
        ReportOffer();
        _animation.Show();
        if (Data.IsCurrent)
        {
            _selectionAnimation.Show();
            _discountBadgeAnimation.Show();
        }
        SetTappable(true);
    }

    public async Task DoShow(float delay)
    {
        ReportOffer();
        await (Data.IsCurrent
            ? Task.WhenAll(_animation.DoShow(delay), _selectionAnimation.DoShow(delay), _discountBadgeAnimation.DoShow(delay))
            : _animation.DoShow(delay));
        // Hide may have emptied the card while the animation ran. The icon is then null, and the
        // card must stay untappable.
        SetTappable(_skinIcon != null);
    }

    public void Hide()
    {
        _animation.Hide();
        HideSelection();
        SetTappable(false);
        Empty();
    }

    public async Task DoHide(float delay)
    {
        var hidden = Data;
        SetTappable(false);
        await Task.WhenAll(_animation.DoHide(delay), _selectionAnimation.DoHide(delay), _discountBadgeAnimation.DoHide(delay));
        // The card may have been filled again meanwhile.
        if (this != null && Data == hidden)
            Empty();
    }

    /// <summary>
    /// Called by the panel's SelectedItem setter, for the card that loses the selection and for the
    /// one that gains it. Button is null outside the default flow, so only the card's own
    /// animations run there.
    /// </summary>
    public Task DoHighlight(bool highlight) => highlight
        ? Task.WhenAll(_selectionAnimation.DoShow(0), _discountBadgeAnimation.DoShow(0), Button?.DoSelect() ?? Task.CompletedTask)
        : Task.WhenAll(_selectionAnimation.DoHide(0), _discountBadgeAnimation.DoHide(0), Button?.DoDeselect() ?? Task.CompletedTask);

    public void StopVfx() => StopGlow(0.5f);

    protected override void OnWake()
    {
        _previewButton.Click += OnPreviewClick;
        _discountBadge.Clicked += OnDiscountClick;
    }

    /// <summary>
    /// The order of the cases decides. An owned option is selected even if it is marked as an ad,
    /// and a price of 0 in Gems gets the FreePin button rather than the Gems one, though it still
    /// goes through Buy. A currency other than Gems or Bucks borrows the Bucks button and names no
    /// icon type.
    /// </summary>
    private Look LookOf(OptionElementData data) => data switch
    {
        { IsPurchased: true } => new("Button_Choice3_Select", () => SelectClick.Raise(this)),
        { IsAd: true } => new("Button_Choice3_AD", () => WatchVideo().Forget(), "Ad", IsSpecial: true),
        { IsFree: true } => new("Button_Choice3_Free", TakeFree),
        { Price: < 1 } => new("Button_Choice3_FreePin", Buy),
        { Currency: Currency.Gems } => new("Button_Choice3_Gems", Buy, "Gems", IsSpecial: true),
        { Currency: Currency.Bucks } => new("Button_Choice3_Bucks", Buy, "Bucks"),
        _ => new("Button_Choice3_Bucks", Buy),
    };

    private void TakeButton(string poolId)
    {
        // If the pool yields no button of that type, the card goes on without one.
        if ((Button = UIPool.Get<OptionElementButton>(poolId)) is not { } button)
            return;
        button.Object.SetupToParent(_buttonContainer.Object);
        button.Init(Data);
        button.Click += OnButtonClick;
    }

    private void ShowPriceKind(Look look)
    {
        foreach (var (type, icon) in _iconTypes)
            icon.SetActive(type == look.IconType);
        _backImage.Sprite = look.IsSpecial ? _specialBackSprite : _defaultBackSprite;
        if (_glowVfx == null)
            return;
        _glowVfx.Object.SetActive(look.IsSpecial);
        if (look.IsSpecial)
            _glowVfx.Play();
    }

    private void Empty()
    {
        if (Button != null)
        {
            // A pooled button can turn up on another card, where a handler left behind would start
            // this card's action. Clearing both fields below keeps a second Empty from giving the
            // same objects back twice.
            Button.Click -= OnButtonClick;
            UIPool.Release(Button);
        }
        Recycler.Release(_skinIcon);
        (Button, _skinIcon) = (null, null);
        if (_glowVfx != null)
            _glowVfx.Stop();
    }

    private void HideSelection()
    {
        _selectionAnimation.Hide();
        _discountBadgeAnimation.Hide();
    }

    private void SetTappable(bool isTappable) => _previewButton.Collider?.Enabled = isTappable;

    private void ReportOffer()
    {
        if (Data.IsAd)
            Analytics.TrackRewardedOffer(Data.AdsPlacement);
    }

    private void OnButtonClick() => InvokeAction(force: false);

    private void InvokeAction(bool force)
    {
        if (ConstantsConfig.IsDefaultFlow || !_isLinearFlowForcedClick || force || Data.IsAd)
            _currentAction?.Invoke();
    }

    private void OnPreviewClick()
    {
        if (ConstantsConfig.IsDefaultFlow && _glowVfx != null)
        {
            // StopGlow may have faded the glow to 0, so playing it again needs the alpha back at
            // 1.
            _glowVfx.Object.SetActive(true);
            _glowVfx.Get<FadeGroup>()!.SetAlpha(1);
            _glowVfx.Play();
        }
        PreviewClick.Raise(this);
    }

    private void OnDiscountClick()
    {
        // The preview comes first, so that the page shows and highlights this option before it
        // handles the purchase. The panel relays the preview at any time, but the purchase only
        // while IsShowed.
        PreviewClick.Raise(this);
        BuyWithDiscountClick.Raise(this);
    }

    private void Buy() => BuyClick.Raise(this);

    private void TakeFree()
    {
        if (_glowVfx != null)
            _glowVfx.Stop();
        FreeClick.Raise(this);
    }

    private async Task WatchVideo()
    {
        StopGlow(0.18f);
        var inLesson = TutorialHighLight.IsTutorialCameraEnabled;
        // The scope lasts until the method ends, so input stays blocked for as long as the video
        // is awaited. A lesson uses the Tutorial layer instead of the MessageBox one.
        using var input = new BlockerScope(inLesson ? LayerHelper.Tutorial : LayerHelper.MessageBox, !inLesson);
        // Outside the default flow RoomPage shows the video itself in OnAdClick, so showing it
        // here too would make the player watch twice. Elsewhere AdClick is raised only after the
        // video has succeeded.
        var pageShowsIt = !ConstantsConfig.IsDefaultFlow && BasePage.TopPage is RoomPage;
        if (pageShowsIt || await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.epic_skin_choise_click, Transform))
            AdClick.Raise(this);
    }

    private void StopGlow(float fadeTime)
    {
        if (_glowVfx == null)
            return;
        _glowVfx.Stop();
        // The fade is limited to the default flow, because only there does OnPreviewClick restore
        // the alpha. ShowPriceKind just activates and plays the glow, which would stay invisible
        // after a fade.
        if (ConstantsConfig.IsDefaultFlow)
            _glowVfx.Get<FadeGroup>()!.Fade(0, fadeTime, FadeElements.All);
    }
}
