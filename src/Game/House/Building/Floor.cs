namespace Lumora.House;

/// <summary>One row of rooms.</summary>
public sealed class Floor
{
    /// <summary>Where the row is anchored, and how much higher than usual it stands.</summary>
    [Stored] private Vector2 _offset;
    [Stored] private List<RoomBasis> _rooms = [];

    public Vector2 Offset => _offset;
    public IReadOnlyList<RoomBasis> Rooms => _rooms;
    public int CurrentRoomIndex { get; private set; }
    public RoomBasis CurrentRoom => _rooms[CurrentRoomIndex];

    public void Init() => _rooms = [.. _rooms.OrderBy(static slot => slot.Room.Config()?.SortingOrder ?? int.MaxValue)];

    public bool ContainsRoom(Room room) => FindRoom(room) != null;
    public RoomBasis? FindRoom(Room room) => _rooms.Find(slot => slot.Room == room);
    public RoomBasis? FindClosestRoom(RoomBasis slot) => _rooms.MinBy(other => Vector3.DistanceSquared(other.Position, slot.Position));
    public bool CanSideScroll(bool increment) => increment ? CurrentRoomIndex < _rooms.Count - 1 : CurrentRoomIndex > 0;

    public void SetCurrentRoomIndex(RoomBasis slot, int index)
    {
        var roomSwitched = slot != CurrentRoom;
        CurrentRoomIndex = _rooms.IndexOf(slot);
        slot.SetCurrentStickyPoint(index, roomSwitched);
    }
}
