using Lumora.Data;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>Tells the player in three steps how to get what is missing, and leads to the page where it is earned.</summary>
public sealed class FlowPopup : Popup<FlowPopup.Param>
{
    private const int Steps = 3;
    private const string ShowTimesKey = "FlowPopupShowTimes";
    // The heights called "InApp" are for a popup that also has the purchase strip, and leave room for it.
    private const float StartTitleY = 2.12f, DefaultTitleY = 11, InAppTitleY = 11.6f;
    private const float StartDescriptionY = 0, DefaultEndDescriptionY = 8.215f, InAppStartDescriptionY = 9.05f, InAppEndDescriptionY = 0.85f;
    private const float DefaultSlotsY = 1.5f, InAppSlotsY = -3.95f, InAppSlotsScale = 0.75f, DefaultButtonY = -10.6f, InAppButtonY = -12.05f;

    public new class Param : PurchaseViewParam
    {
        public FlowPopupConfig.FlowType FlowType { get; set; }
        /// <summary>How much of the currency is missing, or 0.</summary>
        public int CurrencyLack { get; set; }

        public override bool Enabled => Flow is { IsEnabled: true, SlotParams.Count: >= Steps };

        internal FlowPopupConfig.FlowParams? Flow => FlowPopupConfig.FlowConfigs.TryGetValue(FlowType, out var flow) ? flow.Params : null;
    }

    /// <summary>The parameters for something that is locked until a level. The title names that level.</summary>
    public sealed class LevelParams : Param
    {
        public LevelParams() => FlowType = FlowPopupConfig.FlowType.Level;

        public int RequiredLevel { get; set; }
    }

    /// <summary>Holds all that is visible, so that it shrinks and fades as one when the popup closes.</summary>
    [Stored] private FadeGroup _body = null!;
    [Stored] private FadeGroup _titleGroup = null!, _descriptionGroup = null!;
    [Stored] private Text _title = null!, _description = null!, _buttonText = null!;
    [Stored] private FlowItemSlot[] _slots = [];
    [Stored] private ShinyButton _buttonPlay = null!;
    [Stored] private BaseUiAnimation _buttonAnimation = null!;
    [Stored] private Transform _slotsTransform = null!, _stripContainer = null!, _closeButton = null!;
    [Stored] private Image _panel = null!;

    private FlowPurchaseSlotsView? _strip;

    /// <summary>How often the popup's offers of bucks have appeared completely. The number is kept in the preferences.</summary>
    public static int PopupShowTimes { get => Preferences.GetInt(ShowTimesKey); set => Preferences.SetInt(ShowTimesKey, value); }
    /// <summary>Whether the player knows the popup by now, so that its offers of bucks appear without waiting for the three steps.</summary>
    public static bool IsShowSpeedUp => PopupShowTimes >= ConstantsConfig.FlowPopupShowTimesToSpeedUp;

    /// <summary>Whether bucks are also offered for sale.</summary>
    public bool ShowSlots => ViewParam.FlowType == FlowPopupConfig.FlowType.Bucks && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.FlowPopupInApps);

    /// <summary>Whether the player is in a story that cannot be left now, so that the popup's button can only close it.</summary>
    private static bool IsHeldInStory => StoryManager.IsRunning && !StoryManager.IsExitAllowed;

    public ShinyButton ButtonPlay => _buttonPlay;
    public IReadOnlyList<FlowItemSlot> Slots => _slots;

    protected override void OnCreate()
    {
        base.OnCreate();
        _buttonPlay.Click += OnPlayClick;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        var flow = ViewParam.Flow!;
        _title.Value = ViewParam is LevelParams level ? Texts.Popup.Flow.NeedLevel(level.RequiredLevel) : TextLocalization.GetTranslations(flow.Title);
        _description.Value = TextLocalization.GetTranslations(flow.Description);
        _buttonText.Value = IsHeldInStory ? Texts.Common.OK : TextLocalization.GetTranslations(flow.ButtonLabel);
        _buttonAnimation.Hide();
        foreach (var (slot, step) in _slots.Zip(flow.SlotParams))
            slot.Init(step);
        if (ShowSlots)
        {
            _strip = ShopPool.Get<FlowPurchaseSlotsView>(FlowPurchaseSlotsView.PoolKey)!;
            _strip.Object.SetupToParent(_stripContainer.Object);
            _strip.Init(ViewParam.CurrencyLack, ViewParam.Reason);
        }
    }

    protected override async Task DoShow()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var (strip, isSpeedUp) = (_strip, IsShowSpeedUp);
        var comesTogether = strip != null && isSpeedUp;
        var (titleY, buttonY) = strip != null ? (InAppTitleY, InAppButtonY) : (DefaultTitleY, DefaultButtonY);
        StretchPanel(titleY, buttonY);
        _slotsTransform.SetLocalScaleXY(comesTogether ? InAppSlotsScale : 1).SetLocalPositionY(comesTogether ? InAppSlotsY : DefaultSlotsY);
        _body.SetAlpha(1);
        _body.Transform.SetLocalScaleXY(1);
        Lower(_titleGroup, StartTitleY);
        Lower(_descriptionGroup, StartDescriptionY);
        await base.DoShow();
        await Wait.Seconds(0.3, Alive);

        Raise(_descriptionGroup, comesTogether ? InAppEndDescriptionY : strip != null ? InAppStartDescriptionY : DefaultEndDescriptionY, Eases.InCubic).After(0.05);
        var title = Raise(_titleGroup, titleY, Eases.InOutSine);
        if (!isSpeedUp)
            await title.Ended(Alive);
        var entrances = Task.WhenAll([.. _slots.Select(static (slot, i) => slot.DoShow(0.04f * i)), _buttonAnimation.DoShow(0)]);
        if (strip != null)
        {
            if (!isSpeedUp)
            {
                await entrances.WaitAsync(Alive);
                await MakeRoomForStrip().Ended(Alive);
            }
            await strip.DoShow().Ended(Alive);
        }
        await entrances.WaitAsync(Alive);
        if (strip != null)
            PopupShowTimes++;
    }

    protected override void OnOpenComplete() => _buttonPlay.StartPunch(1);

    protected override void OnCloseStart()
    {
        // The player is on their way to earn something, and the waiting popups would only hold them up.
        Stack.Clear();
        _buttonPlay.StopPunch();
    }

    protected override async Task DoHide()
    {
        if (_strip != null)
            _strip.DoHide();
        _body.Fade(0, 0.2f, FadeElements.All).With(Eases.InQuad);
        await _body.Transform.DOScaleXY(0.5f, 0.2f).With(Eases.InBack).Ended(Alive);
        await base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        ShopPool.Release(_strip);
        _strip = null;
    }

    private void StretchPanel(float titleY, float buttonY)
    {
        var (top, bottom) = (titleY + 0.25f, buttonY - 2.6f);
        _panel.Size = _panel.Get<BoxCollider2D>()!.Size = _panel.Size with { Y = top - bottom };
        _panel.Transform.SetLocalPositionY((top + bottom) / 2);
        _closeButton.SetLocalPositionY(titleY - 0.15f);
        _buttonAnimation.Transform.SetLocalPositionY(buttonY);
    }

    private Tween MakeRoomForStrip() => new Sequence()
        .Append(_slotsTransform.MoveLocalYTo(InAppSlotsY, 0.3f))
        .Join(_slotsTransform.DOScaleXY(InAppSlotsScale, 0.3f))
        .Join(_descriptionGroup.Transform.MoveLocalYTo(InAppEndDescriptionY, 0.3f))
        .With(Eases.InOutSine)
        .BindTo(this);

    private static void Lower(FadeGroup line, float y)
    {
        line.SetAlpha(0);
        line.Transform.SetLocalScaleXY(0.5f).SetLocalPositionY(y);
    }

    private Tween Raise(FadeGroup line, float y, Ease swell) => new Sequence()
        .Append(line.Transform.DOScaleXY(1.2f, 0.3f).With(swell))
        .Join(line.Transform.MoveLocalYTo(y, 0.3f).With(Eases.OutSine))
        .Join(line.Fade(1, 0.2f, FadeElements.All))
        .Append(line.Transform.DOScaleXY(0.98f, 0.2f).With(Eases.InOutSine))
        .Append(line.Transform.DOScaleXY(1, 0.1f).With(Eases.InOutSine))
        .BindTo(this);

    private void OnPlayClick()
    {
        var name = ViewParam.Flow?.PageToOpen;
        var page = BasePage.TypePath.Keys.FirstOrDefault(type => type.Name == name);
        if (page is null)
        {
            Log.Error($"[FlowPopup] The flow {ViewParam.FlowType} leads to \"{name}\", which is no page");
            Close();
        }
        else if (BasePage.IsOpened(page) || IsHeldInStory || (page == typeof(MergePage) && ConstantsConfig.IsMergelessFlow))
            Close();
        else if (page != typeof(MergePage))
            LeadTo(page);
        else if (StoryManager.IsRunning)
        {
            StoryManager.CustomTransitionToMainMenu += () => LeadTo(page);
            StoryManager.ExitFromEpisode();
        }
        else
            LeadBehindCurtain(page).Forget();
    }

    private async Task LeadBehindCurtain(Type page)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await Fade.Show(0.25f, showProgress: false, splashSpriteId: null);
        LeadTo(page);
    }

    private void LeadTo(Type page)
    {
        Close();
        // The main page opens the room in its own way, since the one on show may be locked or still be downloading.
        if (page == typeof(RoomPage) && BasePage.TopPage is MainPage home)
            home.OpenRoom();
        else
            TransitionManager.OpenPage(page, null);
    }
}
