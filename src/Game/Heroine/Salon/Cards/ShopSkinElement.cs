/*
 * Turns one SkinShopData into a card: an icon from the data's factory, and a pooled button whose
 * key and tap action follow from the state of the look. Init has to run first, because the other
 * methods read Data. Taps leave through static events that carry the card itself, so one listener
 * hears the cards of all lists and has to unsubscribe when it is done. Once a look is owned, the
 * host calls SwitchToSelect to swap the button in place. OnReleased hands the icon and the button
 * back.
 */
using Lumora.House;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Heroine;

/// <summary>The card of one look. It only announces taps: whoever hosts the cards decides what they do.</summary>
public sealed class ShopSkinElement : Element, Velmoran.UI.IReleasable
{
    private const float SelectPunchDelay = 3;

    [Stored] private Transform _iconContainer = null!, _buttonContainer = null!;
    [Stored] private BaseButton _previewButton = null!;
    [Stored] private BaseUiAnimation _highlight = null!, _selectedAnimator = null!, _newAnimator = null!;

    private BaseSkinIcon? _skinIcon;
    /// <summary>
    /// The very delegate that was added to the button's Click, kept because a lambda can only be
    /// removed through the same instance.
    /// </summary>
    private Action? _currentAction;

    public static event Action<ShopSkinElement>? PreviewClick, BuyClick, SelectClick, FreeClick, UnlockClick;
    /// <summary>Raised when the player has watched the video of a card to its end.</summary>
    public static event Action<ShopSkinElement>? AdClick;

    /// <summary>Whether cards may mark the look that Nola wears.</summary>
    public static bool ShowCurrent { get; set; }

    public SkinShopData Data { get; private set; } = null!;
    /// <summary>
    /// Null before Init, after a release, and when the pool has no button for the key.
    /// </summary>
    public OptionElementButton? Button { get; private set; }
    public BaseButton PreviewButton => _previewButton;

    /// <summary>
    /// The first matching case picks the button, so the order matters: a locked look shows the lock
    /// whatever its price, and an unlocked, unowned look with both IsAd and a price in gems offers
    /// the video.
    /// </summary>
    public void Init(SkinShopData data)
    {
        Data = data;
        _skinIcon = data.Factory.Get();
        _skinIcon.Object.SetupToParent(_iconContainer.Object);
        _skinIcon.SetSelected(false, animated: false);
        (string Key, Action Action) button = data switch
        {
            { IsUnlocked: false } => ("Button_SkinShop_Lock", () => UnlockClick.Raise(this)),
            { IsPurchased: true } => ("Button_SkinShop_Select", Select),
            { IsAd: true } => ("Button_SkinShop_AD", () => WatchVideo().Forget()),
            { IsFree: true } => ("Button_SkinShop_Free", () => FreeClick.Raise(this)),
            { Currency: Currency.Bucks } => ("Button_SkinShop_Bucks", () => BuyClick.Raise(this)),
            { Currency: Currency.Gems } => ("Button_SkinShop_Gems", () => BuyClick.Raise(this)),
            _ => ("Button_SkinShop_Lock", () => UnlockClick.Raise(this)),
        };
        SetUpButton(button.Key, button.Action);
        UpdateIndicators(animated: false);
        _highlight.Hide();
    }

    /// <summary>
    /// ShowCurrent is read only here and in SwitchToSelect, so a change to it reaches a card that
    /// is already set up at the next call.
    /// </summary>
    public void UpdateIndicators(bool animated)
    {
        _selectedAnimator.Switch(ShowCurrent && Data.IsCurrent, animated);
        _newAnimator.Switch(Data.IsNew, animated);
    }

    public Task DoHighlight(bool highlight)
    {
        _skinIcon?.SetSelected(highlight, animated: true);
        return highlight
            ? Task.WhenAll(_highlight.DoShow(0), Button?.DoSelect() ?? Task.CompletedTask)
            : Task.WhenAll(_highlight.DoHide(0), Button?.DoDeselect() ?? Task.CompletedTask);
    }

    /// <summary>Makes the card's look an owned one, which Nola now wears.</summary>
    public void SwitchToSelect()
    {
        // The mark of the worn look takes the button's place. It does so at once, or the new button would be seen on its way out.
        if (ShowCurrent && !Data.IsPurchased)
            _selectedAnimator.Show();
        // Set after the test above, which needs the old value, and before the new button is
        // initialised with the same Data.
        Data.IsPurchased = true;
        SetUpButton("Button_SkinShop_Select", Select);
        Button?.StartPunch(SelectPunchDelay);
    }

    public void OnReleased()
    {
        Recycler.Release(_skinIcon);
        _skinIcon = null;
        ReleaseButton();
    }

    protected override void OnWake() => _previewButton.Click += OnPreviewClick;

    private void Select() => SelectClick.Raise(this);

    private void OnPreviewClick()
    {
        // A look that is locked by something other than a level gives no response to the tap.
        if (Data.IsUnlocked)
            PreviewClick.Raise(this);
        else if (Data.Lock is { HasLevelLock: true } gate)
            BasePopup.Open<FlowPopup>(new FlowPopup.LevelParams { RequiredLevel = gate.LevelLock });
    }

    private void SetUpButton(string key, Action action)
    {
        ReleaseButton();
        if ((Button = UIPool.Get<OptionElementButton>(key)) is not { } button)
            return;
        button.Object.SetupToParent(_buttonContainer.Object);
        button.Init(Data);
        button.Click += _currentAction = action;
    }

    private void ReleaseButton()
    {
        if (Button == null)
            return;
        // A pooled button that kept this handler would also announce this card when it later
        // serves another.
        Button.Click -= _currentAction;
        UIPool.Release(Button);
        Button = null;
    }

    private async Task WatchVideo()
    {
        // The card may be given another look while the video runs, so the event is raised only if
        // it still shows the one that was offered.
        var offered = Data;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        if (await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.pick_lumora_panel_ads_button_click, Transform) && Data == offered)
            AdClick.Raise(this);
    }
}
