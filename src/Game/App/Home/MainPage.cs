using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The main page. It lies over the house, leads to all other parts of the game, and hands out the rewards that are due.</summary>
public sealed partial class MainPage : Page<MainPage.MainPageParams>, IMainPage, IHouseDependedPage
{
    public sealed class MainPageParams : ViewParam
    {
        public bool PlayButtonLocked { get; init; }
        public MainTopBarSettings MainTopBarSettings { get; init; } = MainTopBarSettings.Default;
    }

    public const float PunchDelay = 3;

    [Stored] private ShinyButton _playButton = null!;
    [Stored] private BaseButton _settingsButton = null!;
    [Stored] private BaseUiAnimation _settingsAnimation = null!;
    [Stored] private HouseNavigationBar _navigation = null!;
    [Stored] private BaseUiAnimation _navigationAnimator = null!;
    [Stored] private SpecialOffersPanel _offersPanel = null!;
    [Stored] private EventsPanel _eventsPanel = null!;
    [Stored] private Transform _eventsPanelDefaultPosition = null!, _eventsPanelLinearFlowPosition = null!;
    [Stored] private IMainPageOpeningAction[] _openingActions = [];

    /// <summary>Cancelled when the page starts to close, which is sooner than <see cref="Component.Alive"/>.</summary>
    private CancellationTokenSource _opening = new();

    public ShinyButton PlayButton => _playButton;
    public BaseButton SettingsButton => _settingsButton;
    public HouseNavigationBar Navigation => _navigation;
    public BaseUiAnimation NavigationAnimator => _navigationAnimator;
    public SpecialOffersPanel OffersPanel => _offersPanel;
    public EventsPanel EventsPanel => _eventsPanel;
    /// <summary>A token that ends when the page starts to close, which is sooner than <see cref="Component.Alive"/>.</summary>
    public CancellationToken WhileOpen => _opening.Token;

    /// <summary>The height of the settings button: in the corner while there is no shop button, and otherwise below that.</summary>
    private static float SettingsHeight =>
        ConstantsConfig.IsMergelessFlow || !ShopDataManager.IsShopPopupAvailable ? -0.86f : -2.65f;

    public Task ShowMainTopBar() =>
        MainTopBar.Instance?.DoShow(LayerHelper.Page, ViewParam.GetMainTopBarSettings(), showShop: true, showOffer: true) ?? Task.CompletedTask;

    /// <summary>Shows the bar of rooms, unless its lesson is still to come.</summary>
    public Task ShowNavigationBar() => TutorialController.IsStepCompleted(TutorialId.Navigation) ? _navigationAnimator.DoShow(0) : Task.CompletedTask;

    public override void Close()
    {
        base.Close();
        PlayButton.StopPunch();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ConnectButtons();
        CollectNews();
    }

    // The page's pictures are drawn while the game still loads. Otherwise its first frame would wait for each in turn.
    protected override Task OnCreateAsync()
    {
        MenuButton[] unused = ConstantsConfig.IsLinearFlow ? Row : [_linearFlowCollectionsButton, _linearFlowMissionsButton, _specialOrderButton];
        foreach (var image in AllBelow<Image>().Except(unused.SelectMany(static button => button.AllBelow<Image>())))
            image.Sprite?.Prepare();
        if (ConstantsConfig.IsDefaultFlow)
            HouseNavigationBar.PreparePictures();
        return base.OnCreateAsync();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        // The home buttons open this page without parameters.
        base.OnOpenStart(viewParam ?? new MainPageParams());
        _opening = new();
        HouseManager.Frame(HouseFraming.AboveMenu);
        HouseManager.ShowGirl(animated: true);
        HouseManager.SetScrollEnabled(rooms: true, roomParts: true);
        MainTopBar.ApplyInstantly();

        PlayButton.SetVisible(!ConstantsConfig.IsLinearFlow || TutorialController.IsStepCompleted(TutorialId.House));
        PlayButton.SetLocked(ViewParam.GetPlayButtonLocked());
        _settingsButton.SetVisible(TutorialController.IsSettingsButtonBarAvailable);
        _settingsButton.SetLocalPositionY(SettingsHeight);
        _navigation.Object.SetActive(ConstantsConfig.IsDefaultFlow);
        _navigationAnimator.Hide();
        if (ConstantsConfig.IsDefaultFlow)
            _navigation.Fill();
        _eventsPanel.Object.SetParent((ConstantsConfig.IsDefaultFlow ? _eventsPanelDefaultPosition : _eventsPanelLinearFlowPosition).Object, keepWorld: false);
        _eventsPanel.SetAlignment(ConstantsConfig.IsDefaultFlow ? AlignmentVertical.Bottom : AlignmentVertical.Top);
        OpenMenu();
    }

    protected override Task DoShow(View? previousView)
    {
        _offersPanel.Initialization();
        _eventsPanel.Initialization();
        HouseManager.ShowNextMissionButton();
        if (!ConstantsConfig.IsDefaultFlow)
            _settingsAnimation.Hide();
        return Task.WhenAll(ShowMainTopBar(), base.DoShow(previousView), ConstantsConfig.IsDefaultFlow ? ShowNavigationBar() : _settingsAnimation.DoShow(0));
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        PlayButton.StartPunch(PunchDelay);
    }

    // The actions begin after the request's own Opened, in which a lesson may start.
    public override void CompleteAnimationOpen()
    {
        base.CompleteAnimationOpen();
        if (this != null)
            _openingActions.Walk(WhileOpen).Forget();
    }

    protected override void OnCloseStart()
    {
        _opening.Cancel();
        CloseMenu();
        HouseManager.SetScrollEnabled(rooms: false, roomParts: false);
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        _offersPanel.DeInitialization();
        _eventsPanel.DeInitialization();
        base.OnCloseComplete();
    }

    protected override Task DoHide(View? nextView)
    {
        MainTopBar.Instance?.DoHide().Forget();
        return Task.WhenAll(base.DoHide(nextView), ConstantsConfig.IsDefaultFlow ? _navigationAnimator.DoHide(0) : _settingsAnimation.DoHide(0), _specialOrderButtonAnimation.DoHide(0));
    }
}
