namespace Lumora.House;

/// <summary>Lays out the floors, and moves them all so that one part of one room stands before the camera.</summary>
public sealed class HouseScroller : Component
{
    [Stored] private Transform _container = null!;
    [Stored] private HouseSwipeController _swiper = null!;
    /// <summary>The curtain's picture, which is seen while the floors glide past places where no room lies.</summary>
    [Stored] private SceneObject _backdrop = null!;
    /// <summary>The floors, from the lowest to the highest.</summary>
    [Stored] private List<Floor> _floors = [];
    /// <summary>The gaps between rooms (x) and between floors (y).</summary>
    [Stored] private Vector2 _spacing;

    private int _currentFloorIndex;
    private RoomBasis? _focusedRoom;
    private Tween? _glide;

    /// <summary>Raised at the start of every scroll, with the room, the room's part and whether the view glides there.</summary>
    public static event Action<HouseScroller, Room, int, bool>? StaticScrollTo;
    /// <summary>Raised with the room and part to which a swipe leads, before anything has moved.</summary>
    public static event Action<Room, int>? Swipe;

    /// <summary>Whether swipes are kept inside the room on show.</summary>
    public bool IsRoomLocked { get; set; }
    public IReadOnlyList<Floor> Floors => _floors;
    public HouseSwipeController Swiper => _swiper;
    public Floor CurrentFloor => _floors[_currentFloorIndex];
    public RoomBasis CurrentRoom => CurrentFloor.CurrentRoom;

    public Floor? FindFloorWithRoom(Room room) => _floors.Find(floor => floor.ContainsRoom(room));
    public Vector2? GetGirlPosition(Room room, int index) => FindSlot(room)?.GetGirlPosition(index);

    /// <summary>Shows a part of a room at once.</summary>
    /// <param name="index">The part of the room. -1 is the first one.</param>
    public void ForceScrollTo(Room room, int index)
    {
        if (FindSlot(room) is not { } slot)
            return;
        var left = _focusedRoom;
        _container.LocalPosition = Select(slot, index);
        Unfocus(left);
        Announce(slot, animated: false);
    }

    /// <summary>Glides to a part of a room in the given seconds.</summary>
    public async Task ScrollTo(Room room, int index, float duration)
    {
        if (FindSlot(room) is not { } slot)
            return;
        var left = _focusedRoom;
        var place = Select(slot, index);
        Announce(slot, animated: true);
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _backdrop.SetActive(true);
        _glide = _container.MoveLocalTo(place, duration).With(Eases.InOutSine).OnKilled(() => _backdrop.SetActive(false));
        await _glide.Ended(Alive);
        Unfocus(left);
    }

    /// <summary>
    /// Places all rooms and the separators between them. A row is centred without its gaps, so it reaches further to the right of its anchor.
    /// </summary>
    public void AutoLayoutRooms()
    {
        var bottom = 0f;
        foreach (var floor in _floors.Where(static floor => floor.Rooms.Count > 0))
        {
            var height = floor.Rooms.Max(static slot => slot.Boundary.Y);
            var left = floor.Offset.X - floor.Rooms.Sum(static slot => slot.Boundary.X) / 2;
            bottom += floor.Offset.Y;
            floor.Rooms[0].CreateLeftSeparator(_spacing.X);
            foreach (var slot in floor.Rooms)
            {
                slot.LocalPosition = new(left + slot.Boundary.X / 2, bottom + height / 2, 0);
                slot.CreateRightSeparator(_spacing.X);
                left += slot.Boundary.X + _spacing.X;
            }
            bottom += height + _spacing.Y;
        }
    }

    protected override void OnWake()
    {
        _swiper.Swipe += OnSwipe;
        _floors.ForEach(static floor => floor.Init());
    }

    private RoomBasis? FindSlot(Room room)
    {
        var floor = FindFloorWithRoom(room);
        if (floor is null)
            Log.Error($"Floor with room {room} not found!");
        return floor?.FindRoom(room);
    }

    /// <summary>Makes a part of a room the current one, and ends the running glide.</summary>
    /// <returns>The place to which the floors must move.</returns>
    private Vector3 Select(RoomBasis slot, int index)
    {
        var place = new Vector3(-slot.GetStickyPosition(index), 0);
        _currentFloorIndex = _floors.FindIndex(floor => floor.Rooms.Contains(slot));
        CurrentFloor.SetCurrentRoomIndex(slot, index);
        _focusedRoom = slot;
        slot.OnFocus(true);
        _glide?.Kill();
        return place;
    }

    private void Unfocus(RoomBasis? slot)
    {
        if (slot != null && slot != _focusedRoom)
            slot.OnFocus(false);
    }

    private void Announce(RoomBasis slot, bool animated)
    {
        var part = slot.CurrentStickyPointIndex;
        HouseManager.SetStickIndex(part);
        StaticScrollTo.RaiseEach(handler => handler(this, slot.Room, part, animated));
    }

    private void OnSwipe(HouseSwipeDirection direction)
    {
        var step = direction is HouseSwipeDirection.Up or HouseSwipeDirection.Right ? 1 : -1;
        if ((direction is HouseSwipeDirection.Up or HouseSwipeDirection.Down ? OnOtherFloor(step) : OnThisFloor(step)) is var (room, part))
            Swipe.Raise(room, part);
    }

    private (Room, int)? OnOtherFloor(int step) =>
        !IsRoomLocked && _floors.ElementAtOrDefault(_currentFloorIndex + step)?.FindClosestRoom(CurrentRoom) is { } slot
            ? (slot.Room, slot.FindClosestStickyPoint(CurrentRoom))
            : null;

    private (Room, int)? OnThisFloor(int step)
    {
        if (CurrentRoom.CanSideScroll(step > 0))
            return (CurrentRoom.Room, CurrentRoom.CurrentStickyPointIndex + step);
        if (IsRoomLocked || !CurrentFloor.CanSideScroll(step > 0))
            return null;
        var slot = CurrentFloor.Rooms[CurrentFloor.CurrentRoomIndex + step];
        return (slot.Room, step > 0 ? 0 : slot.StickPoints.Count - 1);
    }
}
