namespace Lumora.House;

public sealed class RoomConfig
{
    [Stored] private Room _room;

    public Room Room => _room;
}
