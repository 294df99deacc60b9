using Velmoran.AssetManagement;

namespace Lumora.House;

public sealed class RoomConfig
{
    [Stored] private Room _room;
    [Stored] private Sprite? _navigationIcon;

    public ComponentReference<RoomView>? RoomReference;
    /// <summary>The small version of the room, which is fetched first when the room is needed at once.</summary>
    public ComponentReference<RoomView>? RoomReferenceLowRes;

    public Room Room => _room;
    public Sprite? NavigationIcon => _navigationIcon;
    /// <summary>The room's place in the order of the rooms.</summary>
    public int SortingOrder => _room.NavigationIndex();
}
