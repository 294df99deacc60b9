namespace Lumora.House;

/// <summary>What there is to do in each room, what it costs and what it pays.</summary>
public sealed class HouseStorage : JsonSingletonConfigAsset<HouseStorage>, IReadFromFile
{
    [Stored] private SerializedDictionary<Room, RoomTasksPackData> _tasksPackDataset = [];

    /// <summary>Prices and rewards may be others now.</summary>
    public static event Action? Reloaded;

    public static SerializedDictionary<Room, RoomTasksPackData> TasksPackDataset => Instance._tasksPackDataset;

    /// <summary>Tells packs and tasks which room they belong to.</summary>
    public static void Init()
    {
        Instance.OnAfterDeserialize();
        Reloaded.Raise();
    }

    public static RoomTasksPackData? GetRoomTasksPackData(Room room) => TasksPackDataset.TryGetValue(room, out var data) ? data : null;
    public static BaseReward[]? GetRoomRewards(Room room) => GetRoomTasksPackData(room)?.Rewards;
    public static RoomTaskData? GetRoomTaskData(Room room, string taskId) => GetRoomTasksPackData(room)?.GetTaskData(taskId);
    public static List<Room> GetRooms() => [.. TasksPackDataset.Keys];
    public static int GetCommonFurnitureCount(Room room) => GetRenovationTaskIds(room).Count;

    /// <summary>The room's pieces of furniture, in the order of its parts.</summary>
    public static List<string> GetRenovationTaskIds(Room room) =>
        [.. GetRoomTasksPackData(room)?.Tasks.Where(static task => task.RoomTaskType == RoomTaskType.Renovation).Select(static task => task.Id) ?? []];

    /// <summary>The current room and its first unfinished part, or <see cref="Room.Placeholder"/> and nothing.</summary>
    public static (Room Room, RoomTaskPackData? Pack) GetLastUncompletedRoom() =>
        GetRoomTasksPackData(RoomManager.CurrentRoom)?.GetCurrentPack() is { } pack ? (RoomManager.CurrentRoom, pack) : (Room.Placeholder, null);

    // After a remote text too: others read the new tasks before this one's turn to reload has come.
    public void OnAfterDeserialize()
    {
        foreach (var (room, data) in _tasksPackDataset)
            data?.Init(room);
    }
}
