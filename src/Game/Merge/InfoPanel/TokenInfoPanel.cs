using Lumora.Data;
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The bar under the board that describes the selected token. It decides nothing: its layout follows what the token offers, and its
/// buttons call what the token has given for them.
/// </summary>
public sealed class TokenInfoPanel : Component
{
    /// <summary>The x position of the rightmost button on the info panel.</summary>
    private const float FirstPlace = 4.26f;
    /// <summary>The x position of the second button from the right on the info panel.</summary>
    private const float SecondPlace = 2.254f;
    /// <summary>The x position of the third button from the right on the info panel.</summary>
    private const float ThirdPlace = 0.25f;
    /// <summary>How much wider the panel is when no storage stands beside it, in units of the world.</summary>
    private const float StorageWidth = 2.1f;
    private const float FadeTime = 0.134f, PunchDelay = 0.1f, TooltipGuardTime = 0.1f;

    [Stored] private Image _backgroundImage = null!;
    [Stored] private TokenInfoBlock _tokenInfo = null!;
    /// <summary>The container of the buttons and of everything else at the right end of the info panel.</summary>
    [Stored] private Transform _flows = null!;
    [Stored] private TokenInfoOneButtonFlow _oneButtonFlow = null!, _additionalOneButtonFlow = null!;
    [Stored] private SceneObject _adsButtonObject = null!, _removeFlow = null!, _undoFlow = null!;
    [Stored] private Text _adsButtonLabel = null!;
    [Stored] private ShinyButton _adsButton = null!;
    [Stored] private BaseButton _removeButton = null!, _undoButton = null!;
    [Stored] private TokenInfoRansomFlow _ransomFlow = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private BaseButton _tooltipButton = null!;
    [Stored] private TokenInfoTooltip _tooltip = null!;
    /// <summary>The usual place of the button that explains the token, at the right end of the panel.</summary>
    [Stored] private Transform _tooltipButtonPlace = null!;
    /// <summary>The place of the button that explains the token when another button needs the right end: a corner of the token's picture.</summary>
    [Stored] private Transform _tooltipButtonCorner = null!;

    private readonly List<ShinyButton> _shining = [];
    private bool _isPunchAllowed = true;
    private Tween? _tween;
    private TokenWrapper? _wrapper;
    // The token that the texts are lent to. Its holder may have another token by the time they are taken back.
    private BaseToken? _borrower;
    private int _shownSkipPrice;
    // Whether this touch has closed the tooltip. It must not open it again, however long it lasts.
    private bool _isClosingTouch;
    private Tween? _tooltipGuard;

    public event Action? RemoveButtonClicked, UndoButtonClicked;
    /// <summary>Raised when the panel has been hidden.</summary>
    public event Action? Hidden;

    /// <summary>Whether the panel is shown, from the start of its appearing to the start of its hiding.</summary>
    public bool IsShown { get; private set; }
    public Action? AdsCallback { get; private set; }
    public TokenInfoButton Button => _oneButtonFlow.Button;
    public BaseButton RemoveButton => _removeButton;
    public BaseButton InfoButton => _tooltipButton;
    public TokenInfoBlock TokenInfo => _tokenInfo;

    /// <summary>Shows the holder's token, also when it is the same holder and its token has changed. Null hides the panel.</summary>
    public void SetSelected(TokenWrapper? wrapper)
    {
        if (wrapper == null)
        {
            Hide(withAnimation: true);
            return;
        }
        TakeTextsBack();
        _wrapper = wrapper;
        Object.SetActive(true);
        var offer = wrapper.Token.GetInfoPanelParams();
        SetState(offer, wrapper.Token);

        _tokenInfo.Set(wrapper, CountButtons(offer));
        _tooltipButton.Object.SetupToParent((offer is null ? _tooltipButtonPlace : _tooltipButtonCorner).Object);
        ChooseShining(offer);
        Show();
    }

    /// <summary>Shows the button that undoes a sale, until the next selection.</summary>
    public void ShowUndoFlow()
    {
        TakeTextsBack();
        SetState(null, null);
        _undoFlow.SetActive(true);
    }

    /// <summary>Switches the buttons on or off. They stay in view, and every new layout switches them on.</summary>
    public void ToggleButtons(bool isEnabled) => _oneButtonFlow.Button.IsEnabled = _additionalOneButtonFlow.Button.IsEnabled = isEnabled;

    /// <summary>
    /// Sets whether the panel's buttons may pulse, beginning with the next selection. Lessons forbid it while they point at the panel.
    /// </summary>
    public void TogglePunchPermission(bool isAllowed) => _isPunchAllowed = isAllowed;

    public void HideTooltip() => _tooltip.Hide();

    public void Hide(bool withAnimation)
    {
        if (!Object.ActiveSelf || (withAnimation && !IsShown))
            return;
        TakeTextsBack();
        (_wrapper, AdsCallback) = (null, null);
        _tokenInfo.Enabled = IsShown = false;
        ToggleButtons(false);
        StopPunches();
        CloseTooltip();
        _tween?.Kill(complete: withAnimation);
        if (withAnimation)
            _tween = new Sequence().Append(ScaleTo(1.02f, 0.1f)).Append(ScaleTo(0.73f, FadeTime)).Join(FadeTo(0)).OnCompleted(OnHidden).BindTo(this);
        else
            OnHidden();
    }

    protected override void OnWake()
    {
        _adsButton.Click += () => AdsCallback?.Invoke();
        _removeButton.Click += () => RaiseWhileShown(RemoveButtonClicked);
        _undoButton.Click += () => RaiseWhileShown(UndoButtonClicked);
        _tooltipButton.Click += OpenTooltip;
        if (MergeGrid.HasSecondField && !ConstantsConfig.EnableStorage)
            WidenToTheRight();
    }

    protected override void OnEnable() => InputManager.Down += OnTouch;
    protected override void OnDisable() => InputManager.Down -= OnTouch;
    protected override void OnDestroy() => TakeTextsBack();

    private static int CountButtons(ButtonsFlowParams? offer) => offer is null ? 0
        : (offer.MainButtonParams is { ClickCallback: not null } or { TargetData: not null } || offer.CanBeRemoved ? 1 : 0)
        + (offer.AdsButtonParams is null ? 0 : 1)
        + (offer.AdditionalButtonParams is null ? 0 : 1);

    private void SetState(ButtonsFlowParams? offer, BaseToken? token)
    {
        var (main, additional) = (offer?.MainButtonParams, offer?.AdditionalButtonParams);
        var isRemovable = offer is { CanBeRemoved: true };
        var isRansom = !isRemovable && main is { TargetData: not null };
        var hasMain = main is not null && !isRansom && (!isRemovable || additional is not null);
        var ads = hasMain ? offer!.AdsButtonParams : null;
        var freePlace = !hasMain ? FirstPlace : ads is null ? SecondPlace : ThirdPlace;

        _undoFlow.SetActive(false);
        _ransomFlow.Set(isRansom ? main : null);
        _oneButtonFlow.Set(hasMain ? main : null);
        _additionalOneButtonFlow.Set(hasMain && !isRemovable ? additional : null);
        _additionalOneButtonFlow.Transform.SetLocalPositionX(freePlace);
        _removeFlow.SetActive(isRemovable);
        _removeFlow.Transform.SetLocalPositionX(freePlace);
        _adsButtonObject.SetActive(ads is not null);
        _adsButtonLabel.Value = ads?.Title ?? "";
        AdsCallback = ads?.ClickCallback;
        if (hasMain)
            LendTexts(token!, main!.IsTimer);
    }

    private void LendTexts(BaseToken token, bool isTimer)
    {
        _borrower = token;
        if (token is ITokenTimerUpdatable timed)
            timed.TimerTitleText = _oneButtonFlow.Title;
        if (token is ITokenButtonTextUpdatable priced)
            priced.ButtonText = _oneButtonFlow.Button.Text;
        if (isTimer && token is ISkipTimerToken skippable)
        {
            _shownSkipPrice = skippable.SkipPrice();
            skippable.TimerChanged += OnTimerChanged;
        }
    }

    private void TakeTextsBack()
    {
        if (_borrower is ITokenTimerUpdatable timed)
            timed.TimerTitleText = null;
        if (_borrower is ITokenButtonTextUpdatable priced)
            priced.ButtonText = null;
        if (_borrower is ISkipTimerToken skippable)
            skippable.TimerChanged -= OnTimerChanged;
        _borrower = null;
    }

    // The price falls with the time left, and a skip must cost what its button says. Only the label is changed, because a new layout would report the
    // video as offered again.
    private void OnTimerChanged(TimeSpan timeLeft)
    {
        if (_borrower is not ISkipTimerToken skippable || _wrapper!.Token != _borrower || skippable.SkipPrice() is var price && price == _shownSkipPrice)
            return;
        _shownSkipPrice = price;
        _oneButtonFlow.Button.Text.Value = price == 0 ? Texts.Common.Free : $"{price}";
    }

    private void Show()
    {
        if (IsShown)
        {
            if (_tween is not { IsRunning: true })
                StartPunches();
            return;
        }
        _tokenInfo.Enabled = IsShown = true;
        _tween?.Kill();
        _fadeGroup.SetAlpha(0);
        Transform.SetLocalScaleXY(0.62f);
        _tween = new Sequence()
            .Append(ScaleTo(1.02f, 0.166f)).Join(FadeTo(1))
            .Append(ScaleTo(0.99f, 0.1f))
            .Append(ScaleTo(1, 0.066f))
            .OnCompleted(StartPunches).BindTo(this);
    }

    private void ChooseShining(ButtonsFlowParams? offer)
    {
        StopPunches();
        if (!_isPunchAllowed || offer is null or { CanBeRemoved: true })
            return;
        if (offer.AdsButtonParams is not null)
            _shining.Add(_adsButton);
        if (offer.MainButtonParams is { IsNeedShine: true, ClickCallback: not null })
            _shining.Add(_oneButtonFlow.Button);
        if (offer.AdditionalButtonParams is { IsNeedShine: true })
            _shining.Add(_additionalOneButtonFlow.Button);
    }

    private void StartPunches() => _shining.ForEach(static button => button.StartPunch(PunchDelay));

    private void StopPunches()
    {
        _shining.Clear();
        _adsButton.StopPunch();
        _oneButtonFlow.Button.StopPunch();
        _additionalOneButtonFlow.Button.StopPunch();
    }

    private void OpenTooltip()
    {
        if (_isClosingTouch || _tooltipGuard is { IsRunning: true } || _tooltip.IsTooltipShown || _wrapper == null || !_wrapper.HasToken)
            return;
        _tooltip.Transform.SetPositionX(_tooltipButton.Position.X);
        _tooltip.DoShow(_wrapper.Token);
    }

    private void OnTouch(RawInputData touch)
    {
        _isClosingTouch = _tooltip.IsTooltipShown;
        CloseTooltip();
    }

    private void CloseTooltip()
    {
        if (!_tooltip.IsTooltipShown)
            return;
        _tooltip.DoHide().Forget();
        _tooltipGuard = new Sequence().Interval(TooltipGuardTime).BindTo(this);
    }

    private void OnHidden()
    {
        HideTooltip();
        SetState(null, null);
        Object.SetActive(false);
        Hidden.Raise();
    }

    private void RaiseWhileShown(Action? clicked)
    {
        if (IsShown)
            clicked.Raise();
    }

    // The home button has moved to the storage's place at the left.
    private void WidenToTheRight()
    {
        _tokenInfo.ExtraWidth = StorageWidth;
        _flows.SetLocalPositionX(StorageWidth);
        _backgroundImage.Transform.SetLocalPositionX(StorageWidth / 2);
        _backgroundImage.Size += new Vector2(StorageWidth, 0);
    }

    private Tween ScaleTo(float scale, float seconds) => Transform.DOScaleXY(scale, seconds).With(Eases.InOutSine);
    private Tween FadeTo(float alpha) => _fadeGroup.Fade(alpha, FadeTime, FadeElements.All).With(Eases.InOutSine);
}
