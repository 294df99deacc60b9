using System.Globalization;
using Lumora.Data;

namespace Lumora.House;

/// <summary>
/// The page over the room that the player works on. In the default flow the player picks among the room's pins. In the other flows the page opens on
/// one task and leads home when that is done.
/// </summary>
public sealed partial class RoomPage : Page<RoomPage.RoomPageParams>, IChoicePage, IHouseDependedPage
{
    public sealed class RoomPageParams : ViewParam
    {
        /// <summary>Whether the cards leave when one of them is taken.</summary>
        public bool SwitchToEditOnBuy { get; init; } = true;
        /// <summary>The task on which the page opens outside the default flow.</summary>
        public string? TaskToCompleteId { get; init; }
    }

    [Stored] private DecorThreeOptionsPanel _panel = null!;
    [Stored] private RoomPagePartViewManager _partViewManager = null!;
    /// <summary>Covers the whole screen while the cards are up. A tap on it puts them away.</summary>
    [Stored] private BaseButton _backArea = null!;
    [Stored] private BaseButton _deselectButton = null!;
    [Stored] private HomeButton _homeButton = null!;
    [Stored] private BaseUiAnimation _homeAnimation = null!, _closeButtonScale = null!;
    /// <summary>The button that gives gems for a video.</summary>
    [Stored] private BaseButton _buttonAd = null!;
    [Stored] private BaseUiAnimation _animatorButtonAd = null!;
    [Stored] private Text _labelValueButtonAd = null!;
    [Stored] private RoomPageFurnitureButton _brushButton = null!;
    [Stored] private RoomTaskProgressView _tasksProgressView = null!;
    /// <summary>The room's stars, which take the strip's place over a finished room.</summary>
    [Stored] private RoomRatingView _ratingView = null!;

    private BaseDecorationTask? _previewRoomObject;
    /// <summary>Whether the page is on screen, from the start of its opening to the start of its closing.</summary>
    private bool _isOnScreen;

    /// <summary>Raised when the player lacks the money for an option, before the popup that says so.</summary>
    public static event Action? FurnitureChangeRejected;
    /// <summary>
    /// Raised for each reward that a task has earned, with the room, the reward's index, the number of the room's rewards and the reward. Rewards
    /// that are paid late do not raise it.
    /// </summary>
    public static event Action<Room, int, int, BaseReward>? RewardApplied;
    /// <summary>Raised when the cards for a piece of furniture are up.</summary>
    public static event Action? FurnitureSelected;
    public static event Action? FurnitureChanged;
    public static event Action? FurnitureChangeAnimationCompleted;
    /// <summary>Raised when a task is done and its rewards come next, with true for furniture that was changed again.</summary>
    public static event Action<RoomTask, bool>? RoomTaskCompletionStarted;
    /// <summary>Raised when all that follows a task is over. Furniture that was changed again does not raise it.</summary>
    public static event Action? RoomTaskCompletionFinished;

    /// <summary>Whether the house moves on to the next pins after a task. Otherwise it stays where it is, without pins.</summary>
    public static bool IsScrollingOnTaskComplete { get; set; } = true;
    public static RoomBasis CurrentRoom => HouseManager.CurrentRoomView;
    public static TaskPack? CurrentTaskPack => CurrentRoom.RoomView?.GetCurrentPack();

    public bool IsTaskCompletionInProgress { get; private set; }
    public bool ShowEditOnOpen { get; set; } = true;
    /// <summary>
    /// Whether the buttons that lead home and away from the cards are hidden. They stay so over the next opening, until this is taken back.
    /// </summary>
    public bool AreWaysOutHidden
    {
        get;
        set
        {
            field = value;
            ShowWaysOut();
        }
    }

    /// <summary>The task whose cards are up.</summary>
    public BaseDecorationTask? PreviewedTask => _previewRoomObject;
    public DecorThreeOptionsPanel Panel => _panel;
    public RoomTaskProgressView ProgressView => _tasksProgressView;
    public RoomRatingView RatingView => _ratingView;
    public BaseButton ButtonAd => _buttonAd;
    public BaseButton DeselectButton => _deselectButton;
    public BaseButton BrushButton => _brushButton;
    public HomeButton HomeButton => _homeButton;
    public BaseButton SelectButton => _panel.SelectButton;

    public override void BackPressed() => OpenMainPage();

    public async Task ShowEditMode()
    {
        using var input = new BlockerScope(LayerHelper.Page, true);
        if (!HouseManager.IsLoaded)
            await Wait.Until(static () => HouseManager.IsLoaded, Game.Running);
        await Task.WhenAll(ShowOpenWork(), ShowProgressBar());
    }

    /// <summary>Leads from the cards of a task back to the room with its pins.</summary>
    public async Task BackToEdit(bool withoutPins, int roomPart)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await Task.WhenAll(SwapPanelForTools(), HouseManager.SwitchToEdit(hideGirl: true, withoutPins, roomPart, forbidScroll: true));
        _previewRoomObject = null;
    }

    /// <summary>Leaves the task whose cards are up. An option that was only tried disappears from the room.</summary>
    public void Deselect()
    {
        var tried = _previewRoomObject;
        _previewRoomObject = null;
        if (tried?.Pin != null)
            tried.ResetPreview(tried.Result);
        CurrentRoom.RoomView?.LeanTowards(null);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _backArea.Click += OnDeselectButtonClick;
        _deselectButton.Click += OnDeselectButtonClick;
        _brushButton.Select += () => PointOutWork().Forget();
        ListenToCards();
        BaseDecorationTask.Select += OnFurnitureSelect;
        RoomTask.Completed += RoomTaskOnCompleted;
        RoomBasis.ViewLoaded += OnViewLoaded;
    }

    protected override void OnDestroy()
    {
        BaseDecorationTask.Select -= OnFurnitureSelect;
        RoomTask.Completed -= RoomTaskOnCompleted;
        RoomBasis.ViewLoaded -= OnViewLoaded;
        base.OnDestroy();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam ?? new RoomPageParams());
        _isOnScreen = true;
        HouseManager.Frame(HouseFraming.Centred);
        ShowWaysOut();
        foreach (var control in (Component[])[_partViewManager, _brushButton])
            control.Object.SetActive(ConstantsConfig.IsDefaultFlow);
        _panel.Hide();
        _partViewManager.Hide();
        _tasksProgressView.Hide();
        _ratingView.Hide();
        _brushButton.HideAtOnce();
        foreach (var animation in (BaseUiAnimation[])[_closeButtonScale, _animatorButtonAd, _homeAnimation])
            animation.Hide();
        _labelValueButtonAd.Value = string.Create(CultureInfo.InvariantCulture, $"+{ConstantsConfig.BucksByAdFromShop}");
        SetChoosing(false);
        HouseManager.SetScrollEnabled(rooms: false, roomParts: true);
        _homeButton.SubscribeNotifications(ItemNotificationManager.HomeFromRoom);
    }

    protected override Task DoShow(View? previousView) => Task.WhenAll(
        base.DoShow(previousView),
        MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: false, showShop: true, showOffer: false, Currency.Likes, Currency.Gems, Currency.Bucks, Currency.Stars) ?? Task.CompletedTask,
        ShowTools(),
        ShowEditOnOpen ? ShowEditMode() : Task.CompletedTask);

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        if (ConstantsConfig.IsDefaultFlow)
            return;
        if (CurrentTaskPack?.GetTask(ViewParam.TaskToCompleteId ?? "") is { } task)
            task.ImitatePinOnClicked();
        else
            OpenMainPage();
    }

    protected override void OnCloseStart()
    {
        _isOnScreen = false;
        HouseManager.SetScrollEnabled(rooms: false, roomParts: false);
        _homeButton.UnsubscribeNotifications();
        base.OnCloseStart();
    }

    protected override async Task DoHide(View? nextView)
    {
        var hasFinerView = nextView is IHouseDependedPage && CurrentRoom.RoomView is { IsLowRes: true } && await CurrentRoom.IsDownloadedHighRes();
        if (hasFinerView)
            await Fade.Show(0.5f, showProgress: false, splashSpriteId: null);
        Deselect();
        await Task.WhenAll(base.DoHide(nextView), HideTools(), _tasksProgressView.DoHide(), _ratingView.DoHide(), _panel.DoHide(), HouseManager.EndEdit(withGirl: true));
        if (!hasFinerView)
            return;
        HouseManager.Unload();
        await HouseManager.Load();
    }

    /// <summary>Goes to the part in which something is left to do, and shows its pins.</summary>
    private static Task ShowOpenWork() =>
        HouseManager.SwitchToEdit(hideGirl: true, withoutPins: !ConstantsConfig.IsDefaultFlow, CurrentTaskPack?.RoomPart ?? -1, forbidScroll: CurrentRoom.RoomView != null);

    /// <summary>Shows the open tasks and lets their pins nod, because nothing else moves when they are in view already.</summary>
    private async Task PointOutWork()
    {
        await ShowOpenWork();
        // The player has gone on meanwhile, and the pins are hidden for that.
        if (!_isOnScreen || _previewRoomObject is not null)
            return;
        var pins = CurrentRoom.RoomView?.AllBelow<RoomObjectPin>(inactive: false).FindAll(static pin => pin.IsShown);
        if (pins is { Count: > 0 })
            pins.ForEach(static pin => pin.Nod());
        else
            _brushButton.Refuse();
    }

    private void OpenMainPage() => GoHome().Forget();

    /// <summary>Opens the main page. It waits until this page has opened, because the request would be dropped before that.</summary>
    private async Task GoHome()
    {
        if (OpenInProgress)
            await Wait.Until(static () => !OpenInProgress, Game.Running);
        if (_isOnScreen)
            TransitionManager.OpenPage<MainPage>();
    }

    private Task ShowTools() => Task.WhenAll(_brushButton.DoShow(), _homeAnimation.DoShow(0), _partViewManager.DoShow());
    private Task HideTools() => Task.WhenAll(_brushButton.DoHide(), _homeAnimation.DoHide(0), _partViewManager.DoHide());

    private async Task SwapPanelForTools()
    {
        SetChoosing(false);
        await Task.WhenAll(_closeButtonScale.DoHide(0), _panel.DoHide(), _animatorButtonAd.DoHide(0));
        if (_isOnScreen)
            await ShowTools();
    }

    private void ShowWaysOut()
    {
        foreach (var button in (BaseButton[])[_homeButton, _deselectButton])
            button.SetVisible(ConstantsConfig.IsDefaultFlow && !AreWaysOutHidden);
    }

    private void SetChoosing(bool areCardsUp)
    {
        _backArea.SetVisible(areCardsUp && ConstantsConfig.IsDefaultFlow);
        _buttonAd.Collider!.Enabled = _deselectButton.Collider!.Enabled = areCardsUp;
    }

    private void OnDeselectButtonClick()
    {
        var part = _previewRoomObject?.RoomPart ?? -1;
        Deselect();
        BackToEdit(withoutPins: false, part).Forget();
    }

    /// <summary>Shows the pins of a room that was still being downloaded when the page opened over it.</summary>
    private void OnViewLoaded(RoomBasis slot)
    {
        if (_isOnScreen && ShowEditOnOpen && HouseManager.IsLoaded && slot == CurrentRoom)
            ShowOpenWork().Forget();
    }
}
