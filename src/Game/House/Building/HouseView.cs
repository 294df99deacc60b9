using Lumora.Data;
using Lumora.Heroine;

namespace Lumora.House;

/// <summary>The house on screen: its floors and Nola. Only the room on show has its view.</summary>
public sealed class HouseView : SingletonComponent<HouseView>
{
    private const float ScrollTime = 0.3f, FramingTime = 0.35f;
    /// <summary>
    /// How far beside her goal Nola is put when she has taken the stairs, in units of the world. She is out of sight there, and walks in.
    /// </summary>
    private const float StairsDistance = 12;

    [Stored] private HouseScroller _houseScroller = null!;
    [Stored] private NolaViewController _girl = null!;

    /// <summary>The tasks of the part of a room whose pins were shown last. The room's view may have been destroyed since.</summary>
    private TaskPack? _currentTaskPack;
    private EditTasks? _currentEditTasks;
    private HouseFraming _framing = HouseFraming.Centred;
    private Tween? _reframing;

    public HouseScroller HouseScroller => _houseScroller;
    public NolaViewController Girl => _girl;
    /// <summary>The button of the next mission. Null in the default flow, which has no missions and does not load the button.</summary>
    public NextMissionButton? NextMissionButton =>
        ConstantsConfig.IsDefaultFlow ? null : field ??= Resources.Load<SceneObject>("Home/NextMission")!.Copy(Object).GetBelow<NextMissionButton>();
    public RoomBasis CurrentRoom => _houseScroller.CurrentRoom;

    private IEnumerable<RoomBasis> Slots => _houseScroller.Floors.SelectMany(static floor => floor.Rooms);

    public RoomBasis? FindRoom(Room room) => _houseScroller.FindFloorWithRoom(room)?.FindRoom(room);
    public RoomBasis? GetRoom(Room room) => FindRoom(room);

    public void Show()
    {
        Transform.LocalPosition = new(0, _framing.Lift, 0);
        _houseScroller.AutoLayoutRooms();
    }

    /// <summary>Raises the house and sizes Nola for a page. The framing holds until the next one, also when the window changes its shape.</summary>
    /// <param name="animated">Whether the house moves smoothly. Behind a curtain it must not, because others already measure by its place.</param>
    public void Frame(HouseFraming framing, bool animated = true)
    {
        _framing = framing;
        _reframing?.Kill();
        if (!animated)
        {
            Transform.SetLocalPositionY(framing.Lift);
            _girl.Stature = framing.Stature;
            return;
        }
        var (lift, stature) = (Transform.LocalPosition.Y, _girl.Stature);
        _reframing = Tween.Progress(share =>
        {
            Transform.SetLocalPositionY(float.Lerp(lift, framing.Lift, share));
            _girl.Stature = float.Lerp(stature, framing.Stature, share);
        }, FramingTime).With(Eases.InOutSine).EndWith(this);
    }

    public void Unload()
    {
        _reframing?.Kill();
        (_framing, _girl.Stature) = (HouseFraming.Centred, 1);
        NextMissionButton?.SetLocked(true, withAnimation: false);
        Transform.LocalPosition = new(10000, 10000, 0);
        foreach (var slot in Slots)
        {
            slot.Unload();
            slot.OnFocus(false);
        }
        _girl.Hide();
    }

    public Task LoadRoomAsync(Room targetRoom)
    {
        foreach (var slot in Slots.Where(slot => slot.Room != targetRoom && slot.RoomView == null))
            slot.FreePictures();
        return (FindRoom(targetRoom) ?? throw new InvalidOperationException($"Room {targetRoom} not found!")).Load();
    }

    /// <summary>Shows a part of a room at once. It loads no room's view, and unloads none.</summary>
    public void ScrollTo(Room room, int index)
    {
        _houseScroller.ForceScrollTo(room, index);
        PreparePart(CurrentRoom, CurrentRoom.CurrentStickyPointIndex).Forget();
    }

    public async Task DoScrollTo(Room targetRoom, int index)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var (shown, target) = (CurrentRoom, FindRoom(targetRoom));
        if (target != null)
        {
            if (target != shown)
                await target.Load();
            // The glide also passes the part of the new room that is nearest to the old one.
            await Task.WhenAll(PreparePart(target, index), target != shown && target.RoomView is { } view ? view.Prepare(target.FindClosestStickyPoint(shown)) : Task.CompletedTask);
        }
        await _houseScroller.ScrollTo(targetRoom, index, ScrollTime);
        // A later scroll may have led back to the old room.
        if (shown == CurrentRoom)
            return;
        shown.Unload();
        shown.FreePictures();
    }

    public Task DoScrollToCurrent(bool withGirl)
    {
        if (withGirl)
            MoveGirlTo(RoomManager.CurrentRoom, 0);
        return DoScrollTo(RoomManager.CurrentRoom, -1);
    }

    public void MoveGirlTo(Room room, int index)
    {
        if (FindGirlPosition(room, index) is { } place)
            _girl.Move(place);
    }

    public Task DoMoveGirlTo(bool isRoomChanged, bool isNewRoom, Room room, int index)
    {
        if (!room.IsUnlocked() || FindGirlPosition(room, index) is not { } place)
            return Task.CompletedTask;
        // From another floor Nola has taken the stairs, and comes in from the side as she always does.
        var from = _girl.LocalPosition2D;
        if (Math.Abs(from.Y - place.Y) > RoomView.RoomPartHeight / 2)
            _girl.Move(place with { X = place.X + (from.X > place.X ? StairsDistance : -StairsDistance) });
        return _girl.DoMove(isRoomChanged, isNewRoom, room, place);
    }

    public Task DoFastMoveGirlTo(Room room, int index) => FindGirlPosition(room, index) is { } place ? _girl.DoFastMove(place) : Task.CompletedTask;

    /// <summary>Shows the pins of the room on show. From here to <see cref="EndEdit"/>, swipes stay inside that room.</summary>
    public async Task SwitchToEdit(bool withoutPins, int roomPart, bool forbidScroll)
    {
        _houseScroller.IsRoomLocked = true;
        if (!forbidScroll && CurrentRoom.Room == RoomManager.CurrentRoom && HouseManager.FirstUnfinishedPart != HouseManager.CurrentStickIndex)
            await DoScrollTo(RoomManager.CurrentRoom, -1);
        if (CurrentRoom.RoomView is not { } view)
            return;
        view.Prepare(roomPart, hiddenToo: true).Forget();
        if ((_currentTaskPack = view.GetCurrentPack()) is { } pack)
            await Task.WhenAll(DoScrollTo(view.Room, roomPart), withoutPins ? Task.CompletedTask : pack.ShowPins());
        else if (!withoutPins)
            await (_currentEditTasks = view.EditTasks).ShowPins();
    }

    /// <summary>Hides the pins and lets swipes leave the room again.</summary>
    /// <param name="forGood">Whether the player has finished with the room. False while the cards are up, which show what is hidden in it.</param>
    public Task EndEdit(bool forGood)
    {
        _houseScroller.IsRoomLocked = false;
        MoveGirlTo(CurrentRoom.Room, HouseManager.CurrentStickIndex);
        if (forGood && CurrentRoom.RoomView is { } view)
            view.FreeHiddenPictures();
        var hiding = _currentTaskPack?.HidePins() ?? _currentEditTasks?.HidePins() ?? Task.CompletedTask;
        // Both refer to their room, and would keep it in memory when it is gone.
        if (forGood)
            (_currentTaskPack, _currentEditTasks) = (null, null);
        return hiding;
    }

    protected override void OnEnable() => ScreenUtility.ResolutionChanged += OnResolutionChanged;
    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    private void OnResolutionChanged(ScreenResolution resolution)
    {
        if (HouseManager.IsLoaded)
            Frame(_framing);
    }

    /// <summary>
    /// Prepares the pictures of one part of a room. Those of the other parts follow when it has come on screen, so that they do not hold it up.
    /// </summary>
    private static Task PreparePart(RoomBasis slot, int index)
    {
        if (slot.RoomView is not { } view)
            return Task.CompletedTask;
        DelayedCall.Run(view, 1.5f, () =>
        {
            for (var part = 0; part < view.ScreenCount; part++)
                view.Prepare(part).Forget();
        });
        return view.Prepare(index);
    }

    private Vector2? FindGirlPosition(Room room, int index)
    {
        var place = _houseScroller.GetGirlPosition(room, index);
        if (place is null)
            Log.Error("Position for girl not found!");
        return place;
    }
}
