namespace Lumora.House;

/// <summary>The rooms of the house, in the order in which they open.</summary>
public sealed class RoomConfigs : SingletonConfigAsset<RoomConfigs>
{
    [Stored] private SerializedDictionary<Room, RoomConfig> _roomConfigs = [];

    public static SerializedDictionary<Room, RoomConfig> Configs => Instance._roomConfigs;
}
