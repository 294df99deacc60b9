using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Home: what lies over the house, the ways to all other parts of the game, and the place where due rewards arrive.</summary>
public sealed partial class MainPage : Page<MainPage.MainPageParams>, IMainPage, IHouseDependedPage
{
    public sealed class MainPageParams : ViewParam
    {
        public bool PlayButtonLocked { get; init; }
        public MainTopBarSettings MainTopBarSettings { get; init; } = MainTopBarSettings.Default;
    }

    public const float PunchDelay = 3;
    /// <summary>Seconds. A result that needs longer comes with the next opening.</summary>
    private const int CupResultPatience = 10;
    private const int EnoughPopups = 2;
    private const double BreathAfterLesson = 0.5;

    [Stored] private ShinyButton _playButton = null!;
    [Stored] private BaseButton _settingsButton = null!;
    [Stored] private HouseNavigationBar _navigation = null!;
    [Stored] private BaseUiAnimation _navigationAnimator = null!;
    [Stored] private HomeColumn _column = null!;
    [Stored] private SpecialOffersPanel _offersPanel = null!;
    [Stored] private EventsPanel _eventsPanel = null!;
    [Stored] private IMainPageOpeningAction[] _openingActions = [];

    /// <summary>Ends when the page starts to close, which is sooner than <see cref="Component.Alive"/>.</summary>
    private CancellationTokenSource _opening = new();
    /// <summary>On the board that is open.</summary>
    private bool _hasPlayed;

    public ShinyButton PlayButton => _playButton;
    public BaseButton SettingsButton => _settingsButton;
    public HouseNavigationBar Navigation => _navigation;
    public BaseUiAnimation NavigationAnimator => _navigationAnimator;
    public HomeColumn Column => _column;
    public SpecialOffersPanel OffersPanel => _offersPanel;
    public EventsPanel EventsPanel => _eventsPanel;
    /// <summary>It ends when the page starts to close, which is sooner than <see cref="Component.Alive"/>.</summary>
    public CancellationToken WhileOpen => _opening.Token;
    /// <summary>Over this and other pages, since the start or the last board on which she has played. A lesson counts as two.</summary>
    public int PopupsSinceBoard { get; private set; }
    /// <summary>What could also come later waits until she has played on a board.</summary>
    public static bool HadEnoughPopups => BasePage.GetPage<MainPage>() is { PopupsSinceBoard: >= EnoughPopups };
    /// <summary>What begins at home asks first: a second lesson waits until she has played on a board.</summary>
    public static bool HadLessonSinceBoard { get; private set; }

    /// <summary>As high as there is room: in the corner while no shop button stands there, else below that.</summary>
    private static float SettingsHeight =>
        ConstantsConfig.IsMergelessFlow || !ShopDataManager.IsShopPopupAvailable ? -0.86f : -2.65f;

    public Task ShowMainTopBar() =>
        MainTopBar.Instance?.DoShow(LayerHelper.Page, ViewParam.GetMainTopBarSettings(), showShop: true, showOffer: true) ?? Task.CompletedTask;

    /// <summary>Not before its lesson.</summary>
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
        BasePopup.OpenStart += OnPopupOpenStart;
        BasePage.CloseStart += OnPageCloseStart;
        MergeGrid.StaticMerged += OnMerged;
        ParentMechanics.TokenSpawnedStatic += OnGeneratorTapped;
        TasksMechanics.TaskCompletedStatic += OnOrderDelivered;
        ChampionsCupEventManager.EventCompleted += OnCupCompleted;
        TutorialController.RunnerCompleted += OnLessonCompleted;
    }

    protected override void OnDestroy()
    {
        BasePopup.OpenStart -= OnPopupOpenStart;
        BasePage.CloseStart -= OnPageCloseStart;
        MergeGrid.StaticMerged -= OnMerged;
        ParentMechanics.TokenSpawnedStatic -= OnGeneratorTapped;
        TasksMechanics.TaskCompletedStatic -= OnOrderDelivered;
        ChampionsCupEventManager.EventCompleted -= OnCupCompleted;
        TutorialController.RunnerCompleted -= OnLessonCompleted;
        base.OnDestroy();
    }

    // Its pictures are drawn while the game still loads, or its first frame would wait for each in turn.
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
        // The home buttons bring no parameters.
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
        _eventsPanel.SetAlignment(ConstantsConfig.IsDefaultFlow ? AlignmentVertical.Bottom : AlignmentVertical.Top);
        OpenMenu();
    }

    protected override Task DoShow(View? previousView)
    {
        _offersPanel.Initialization();
        _eventsPanel.Initialization();
        _column.Open();
        HouseManager.ShowNextMissionButton();
        return Task.WhenAll(ShowMainTopBar(), base.DoShow(previousView), ConstantsConfig.IsDefaultFlow ? ShowNavigationBar() : Task.CompletedTask);
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        PlayButton.StartPunch(PunchDelay);
        _column.StartActing();
    }

    // After the request's own Opened, in which a lesson may begin.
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
        return Task.WhenAll(base.DoHide(nextView), _navigationAnimator.DoHide(0));
    }

    private void OnPopupOpenStart(BasePopup popup) => PopupsSinceBoard++;

    private void OnCupCompleted() => ShowCupResult(WhileOpen).Forget();

    /// <summary>The cup's table has closed before her eyes, so she hears at once how it ended.</summary>
    private static async Task ShowCupResult(CancellationToken whileOpen)
    {
        for (var i = 0; i < CupResultPatience; i++)
        {
            await Wait.RealSeconds(1, whileOpen);
            if (BasePage.TopPage is not MainPage || !BasePopup.IsStackEmpty || TutorialController.IsRunning || !ChampionsCupEventEndAction.IsActiveAction())
                continue;
            // A visit that has begun with two popups hears it when she is back from the board.
            if (!HadEnoughPopups)
                await ChampionsCupEventEndAction.PerformStatic();
            return;
        }
    }

    private void OnLessonCompleted(TutorialRunner lesson)
    {
        PopupsSinceBoard += EnoughPopups;
        HadLessonSinceBoard = true;
        if (BasePage.IsOpened<MainPage>())
            ShowDueLevel(WhileOpen).Forget();
    }

    /// <summary>The lesson has ended the opening actions, and the bar over her head is more than full.</summary>
    private static async Task ShowDueLevel(CancellationToken whileOpen)
    {
        await Wait.Seconds(BreathAfterLesson, whileOpen);
        await Wait.Until(static () => !TutorialController.IsRunning && BoardTutorialRunner.IsScreenFree(), whileOpen);
        if (LevelManager.IsUpdateRequired)
            await LevelManager.ShowLevelUp();
    }

    private void OnMerged(Cell from, Cell to) => _hasPlayed = true;
    private void OnGeneratorTapped(Vector3 place) => _hasPlayed = true;
    private void OnOrderDelivered(TaskGenerationSystemDataManager.TaskData order) => _hasPlayed = true;

    private void OnPageCloseStart(BasePage page)
    {
        // Who only looks in, as without energy, would get popups and lessons one upon another.
        if (page is not MergePage || !_hasPlayed)
            return;
        _hasPlayed = false;
        PopupsSinceBoard = 0;
        HadLessonSinceBoard = false;
    }
}
