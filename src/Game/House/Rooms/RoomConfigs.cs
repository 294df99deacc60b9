using Velmoran.AssetManagement;

namespace Lumora.House;

/// <summary>The rooms of the house, in the order in which they open.</summary>
public sealed class RoomConfigs : SingletonConfigAsset<RoomConfigs>
{
    [Stored] private SerializedDictionary<Room, RoomConfig> _roomConfigs = [];

    public static SerializedDictionary<Room, RoomConfig> Configs => Instance._roomConfigs;

    /// <summary>The reference to a room's view. Null when it is missing or empty.</summary>
    public static ComponentReference<RoomView>? GetRoomAssetReference(Room room) => IfValid(room.Config()?.RoomReference);
    /// <summary>The reference to the small version of a room's view. Null when it is missing or empty.</summary>
    public static ComponentReference<RoomView>? GetRoomAssetReferenceLowRes(Room room) => IfValid(room.Config()?.RoomReferenceLowRes);

    private static ComponentReference<RoomView>? IfValid(ComponentReference<RoomView>? reference) => reference is { IsValid: true } ? reference : null;
}
