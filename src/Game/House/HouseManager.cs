using Lumora.Heroine;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.House;

/// <summary>Loads the house for the pages that lie over it, unloads it for all others, and moves the view and Nola from room to room.</summary>
public static class HouseManager
{
    private const string SceneAddress = "Scenes/Lobby";

    private static readonly Dictionary<Room, RoomDownloadingHandler> RoomDownloadingHandlers = [];
    private static bool _isListening;
    /// <summary>The number of times that Nola has been told to move. After a pause only the latest order goes on.</summary>
    private static int _girlOrders;

    public static event Action? LoadingStarted;
    /// <summary>Raised when the house has been loaded. Its handlers still find <see cref="IsLoaded"/> false.</summary>
    public static event Action? Loaded;

    /// <summary>Whether the house's scene exists. Before that, nothing that moves the view or Nola may be used.</summary>
    public static bool IsLoadedOnce { get; private set; }
    public static bool IsLoaded { get; private set; }
    public static bool IsLoadInProgress { get; private set; }
    public static bool IsRoomScrollAllowed { get; private set; } = true;
    public static bool IsRoomPartScrollAllowed { get; private set; } = true;

    /// <summary>The index of the room's part that is on show.</summary>
    public static int CurrentStickIndex { get; private set; } = -1;
    public static RoomBasis CurrentRoomView => View.CurrentRoom;
    /// <summary>The room on show.</summary>
    public static Room CurrentRoom => CurrentRoomView.Room;
    /// <summary>The room that is being worked on.</summary>
    public static Room DefaultRoom => RoomManager.CurrentRoom;
    public static int FirstUnfinishedPart => HouseStorage.GetLastUncompletedRoom().Pack?.RoomPart ?? 0;
    public static NolaViewController Girl => View.Girl;

    public static NextMissionButton? NextMissionButton => IsLoadedOnce ? View.NextMissionButton : null;

    private static HouseView View => IsLoadedOnce ? HouseView.Instance! : throw new InvalidOperationException("The house has never been loaded");

    public static void Init()
    {
        if (!_isListening)
        {
            _isListening = true;
            BasePage.TransitionStart += OnTransitionStart;
            BasePage.TransitionComplete += OnTransitionComplete;
            HouseScroller.Swipe += static (room, part) => OnSwipe(room, part).Forget();
        }
        RoomDownloadingHandlers.Clear();
        GetRoomDownloadingHandler(DefaultRoom).SetLoadingErrorResolver(LoadingErrorResolveDialog.SkipRetryResolver).DownloadAsync().Forget();
    }

    /// <summary>Reads the house's scene, with Nola's skeleton, during a start that has a frame to spare.</summary>
    public static async Task Preload()
    {
        await Wait.NextFrame(Game.Running);
        Resources.Load<SceneObject>(SceneAddress);
    }

    public static RoomDownloadingHandler GetRoomDownloadingHandler(Room room) =>
        RoomDownloadingHandlers.TryGetValue(room, out var handler) ? handler : RoomDownloadingHandlers[room] = new(room);

    public static Task<bool> IsDownloaded(Room room) => GetRoomDownloadingHandler(room).IsDownloaded();
    public static RoomBasis? FindRoomView(Room room) => View.FindRoom(room);
    public static void SetScrollEnabled(bool rooms, bool roomParts) => (IsRoomScrollAllowed, IsRoomPartScrollAllowed) = (rooms, roomParts);
    public static void SetStickIndex(int index) => CurrentStickIndex = index;
    public static void ShowNextMissionButton() => NextMissionButton?.Present();

    /// <summary>
    /// Loads the house with the room that is being worked on. While another load runs, it returns at once without waiting for that one.
    /// </summary>
    /// <param name="forceDownload">Whether a failed download of the room is put to the player in a dialog.</param>
    public static async Task Load(IProgress<float>? progressTracker = null, bool forceDownload = false)
    {
        if (IsLoaded || IsLoadInProgress)
            return;
        CurrentStickIndex = FirstUnfinishedPart;
        IsLoadInProgress = true;
        try
        {
            LoadingStarted.Raise();
            ExitToHomeDebug.Step(9);
            ExitToHomeDebug.Complete();
            if (!IsLoadedOnce)
                IsLoadedOnce = Scene.Load(SceneAddress) != null;
            await LoadCurrentRoom(progressTracker, forceDownload);
            SkinModificationBuilder.ResetCurrent();
            await Girl.SetSkin(SkinModificationBuilder.Current, errorResolver: LoadingErrorResolveDialog.RetryResolver);
            View.Show();
            MoveTo(DefaultRoom, CurrentStickIndex, withGirl: true);
            Sounds.Home.home_theme_2.PlayMusic();
            Loaded.Raise();
            IsLoaded = true;
        }
        finally
        {
            IsLoadInProgress = false;
        }
    }

    /// <summary>Loads the house behind a loading screen, which the next page that opens removes.</summary>
    public static async Task LoadBehindCurtain()
    {
        BasePage.SetBeforePageOpenFunc(null);
        await Fade.Show(0.25f, showProgress: false, splashSpriteId: null);
        await Load();
    }

    public static void Unload()
    {
        if (!IsLoaded)
            return;
        IsLoaded = false;
        _girlOrders++;
        View.Unload();
    }

    /// <summary>Shows a part of a room at once, and may put Nola there.</summary>
    public static void MoveTo(Room room, int stickIndex, bool withGirl)
    {
        View.ScrollTo(room, stickIndex);
        if (withGirl)
            PutGirl(room, stickIndex);
    }

    /// <summary>Glides to a part of a room. The task ends with the glide, while Nola may still be on her way.</summary>
    public static Task DoMoveTo(Room room, int stickIndex, bool withGirl)
    {
        // Nola goes first, because she finds her way from the room that is still on show.
        if (withGirl && BasePage.IsOpened<RoomPage>())
            PutGirl(room, stickIndex);
        else if (withGirl)
            DoMoveGirlTo(room, stickIndex, isNew: false).Forget();
        return View.DoScrollTo(room, stickIndex);
    }

    /// <summary>Glides to a part of a room. Nola vanishes and appears there instead of walking.</summary>
    public static Task DoFastMoveTo(Room room, int stickIndex, bool withGirl)
    {
        if (!withGirl)
            return View.DoScrollTo(room, stickIndex);
        _girlOrders++;
        return Task.WhenAll(View.DoScrollTo(room, stickIndex), View.DoFastMoveGirlTo(room, stickIndex));
    }

    /// <summary>Leads from a locked room to the one that is being worked on. Returns false when there is none to go to.</summary>
    public static async Task<bool> LeaveLockedRoom()
    {
        if (CurrentRoomView.IsUnlocked)
            return true;
        var (room, pack) = HouseStorage.GetLastUncompletedRoom();
        if (pack is null || !room.IsUnlocked())
            return false;
        await DoMoveTo(room, pack.RoomPart, withGirl: false);
        return true;
    }

    /// <summary>Lets Nola walk to a part of a room, from far away only the last stretch. She stays out of locked rooms.</summary>
    public static async Task DoMoveGirlTo(Room room, int stickIndex, bool isNew)
    {
        if (!room.IsUnlocked())
            return;
        var order = ++_girlOrders;
        NextMissionButton?.SetLocked(true, withAnimation: true);
        var shown = CurrentRoom;
        var rooms = room.NavigationIndex() - shown.NavigationIndex();
        // Nola may have waited there while the player looked at locked rooms.
        var isThere = IsGirlIn(room);
        var approach = rooms > 0 ? room.GetPreviousRoom() : room.GetNextRoom();

        if (!isThere && Math.Abs(rooms) > 1 && approach.IsUnlocked() && !await AppearIn(approach, 0.2f, order))
            return;
        if (!isThere && rooms != 0 && !IsGirlBetween(shown, room) && !await AppearIn(approach, 0.3f, order))
            return;
        await View.DoMoveGirlTo(isRoomChanged: rooms != 0, isNew, room, stickIndex);
        if (order == _girlOrders && BasePage.TopPage is MainPage)
            ShowNextMissionButton();
    }

    public static void Frame(HouseFraming framing, bool animated = true)
    {
        if (IsLoadedOnce)
            View.Frame(framing, animated);
    }

    public static void ShowGirl(bool animated)
    {
        if (IsLoadedOnce && animated)
            Girl.DoShow().Forget();
        else if (IsLoadedOnce)
            Girl.Show();
    }

    public static void HideGirl(bool animated)
    {
        NextMissionButton?.SetLocked(true, animated);
        if (IsLoadedOnce && animated)
            Girl.DoHide().Forget();
        else if (IsLoadedOnce)
            Girl.Hide();
    }

    public static Task SwitchToEdit(bool hideGirl, bool withoutPins, int roomPart, bool forbidScroll)
    {
        if (hideGirl)
            HideGirl(animated: true);
        return IsLoadedOnce ? View.SwitchToEdit(withoutPins, roomPart, forbidScroll) : Task.CompletedTask;
    }

    public static Task EndEdit(bool withGirl)
    {
        if (withGirl)
            ShowGirl(animated: true);
        return IsLoadedOnce ? View.EndEdit(forGood: withGirl) : Task.CompletedTask;
    }

    private static async Task LoadCurrentRoom(IProgress<float>? progressTracker, bool forceDownload)
    {
        var handler = GetRoomDownloadingHandler(DefaultRoom);
        if (forceDownload)
            handler.SetLoadingErrorResolver(LoadingErrorResolveDialog.RetryAndCancelResolver);
        if (await handler.IsDownloaded())
        {
            progressTracker?.Report(1);
        }
        else
        {
            handler.SetProgressTracker(progressTracker);
            handler.Download();
        }
        await View.LoadRoomAsync(DefaultRoom);
    }

    private static void PutGirl(Room room, int stickIndex)
    {
        _girlOrders++;
        View.MoveGirlTo(room, stickIndex);
    }

    /// <summary>
    /// Puts Nola into a room after a pause in seconds, in which the house glides away from her. Returns false when she has been sent elsewhere since.
    /// </summary>
    private static async Task<bool> AppearIn(Room room, float pause, int order)
    {
        await Wait.Seconds(pause, View.Alive);
        if (order != _girlOrders)
            return false;
        View.MoveGirlTo(room, -1);
        return true;
    }

    private static bool IsGirlIn(Room room) =>
        FindRoomView(room) is { } slot && Vector2.Abs(Girl.LocalPosition2D - slot.LocalPosition2D) is var off
        && off.X < slot.Boundary.X / 2 && off.Y < slot.Boundary.Y / 2;

    private static bool IsGirlBetween(Room shown, Room goal)
    {
        var (earlier, later) = shown.NavigationIndex() < goal.NavigationIndex() ? (shown, goal) : (goal, shown);
        var x = Girl.LocalPosition.X;
        return FindRoomView(earlier)?.LocalPosition.X < x && x < FindRoomView(later)?.LocalPosition.X;
    }

    private static async Task OnSwipe(Room room, int part)
    {
        // A swipe may end after a lesson has begun to point at something in the room.
        if (TutorialHighLight.IsTutorialCameraEnabled)
            return;
        var changesRoom = room != CurrentRoom;
        if ((changesRoom && !IsRoomScrollAllowed) || ((changesRoom || part != CurrentStickIndex) && !IsRoomPartScrollAllowed))
            return;
        Sounds.Home.location_slide_open.PlaySound();
        await DoMoveTo(room, part, withGirl: true);
        if (!room.IsUnlocked())
            Sounds.Home.location_slide_lock.PlaySound();
    }

    private static void OnTransitionStart(BasePage? closing, BasePage? opening)
    {
        if (!IsLoaded && !IsLoadInProgress && opening is IHouseDependedPage)
            BasePage.SetBeforePageOpenFunc(LoadBehindCurtain);
    }

    private static void OnTransitionComplete(BasePage? closed, BasePage? opened)
    {
        // The cards of a story may lie over the house. An episode has unloaded it before they come.
        if (opened is not (IHouseDependedPage or EmptyPage or IChoicePage))
            Unload();
    }
}
