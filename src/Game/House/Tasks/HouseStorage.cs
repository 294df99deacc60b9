namespace Lumora.House;

/// <summary>What there is to do in each room.</summary>
public sealed class HouseStorage : JsonSingletonConfigAsset<HouseStorage>
{
    [Stored] private SerializedDictionary<Room, RoomTasksPackData> _tasksPackDataset = [];

    /// <summary>The room's pieces of furniture, in the order of its parts.</summary>
    public static List<string> GetRenovationTaskIds(Room room) => Instance._tasksPackDataset.TryGetValue(room, out var data)
        ? [.. data.Packs.SelectMany(static pack => pack.Tasks).Where(static task => task.Value.RoomTaskType == RoomTaskType.Renovation).Select(static task => task.Key)]
        : [];
}
