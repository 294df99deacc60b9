namespace Lumora.House;

/// <summary>One floor of the house, with its rooms in a row.</summary>
public sealed class Floor
{
    /// <summary>The x around which the row is centred, and how much higher than usual the row stands.</summary>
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
