using Lumora.Localization;

namespace Lumora.House;

/// <summary>The order of the rooms, joined with what the house's records say.</summary>
public static class RoomManager
{
    public static event Action<Room>? RoomCompleted;

    public static string Name(this Room room) => TextLocalization.GetTranslations($"Home/{room}");
    public static bool IsUnlocked(this Room room) => RoomConfigs.Configs.ContainsKey(room) && HouseDataManager.IsRoomUnlocked(room);
    public static bool IsCompleted(this Room room) => RoomConfigs.Configs.ContainsKey(room) && HouseDataManager.IsRoomCompleted(room);

    /// <summary>The first room is its own previous one. <see cref="Room.Placeholder"/> for a room that the house lacks.</summary>
    public static Room GetPreviousRoom(this Room room) => Neighbour(room, -1);
    /// <summary>The last room is its own next one.</summary>
    public static Room GetNextRoom(this Room room) => Neighbour(room, 1);

    public static void CompleteRoom(Room room)
    {
        HouseDataManager.CurrentRoomComplete(room);
        RoomCompleted.Raise(room);
    }

    private static Room Neighbour(Room room, int step)
    {
        var order = RoomConfigs.Configs.Keys.ToList();
        return order.IndexOf(room) is >= 0 and var index ? order[Math.Clamp(index + step, 0, order.Count - 1)] : Room.Placeholder;
    }
}
