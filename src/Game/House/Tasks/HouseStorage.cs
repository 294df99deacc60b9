namespace Lumora.House;

/// <summary>The tasks of all rooms, with what they cost and what the rooms pay.</summary>
public sealed class HouseStorage : JsonSingletonConfigAsset<HouseStorage>, IReadFromFile
{
    [Stored] private SerializedDictionary<Room, RoomTasksPackData> _tasksPackDataset = [];

    /// <summary>Raised when the tasks were read anew, so that prices and rewards may have changed.</summary>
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

    /// <summary>The ids of the tasks that furnish the room, in the order of its parts.</summary>
    public static List<string> GetRenovationTaskIds(Room room) =>
        [.. GetRoomTasksPackData(room)?.Tasks.Where(static task => task.RoomTaskType == RoomTaskType.Renovation).Select(static task => task.Id) ?? []];

    /// <summary>The current room and the tasks of its first unfinished part, or <see cref="Room.Placeholder"/> and null.</summary>
    public static (Room Room, RoomTaskPackData? Pack) GetLastUncompletedRoom() =>
        GetRoomTasksPackData(RoomManager.CurrentRoom)?.GetCurrentPack() is { } pack ? (RoomManager.CurrentRoom, pack) : (Room.Placeholder, null);

    /// <summary>
    /// Tells all tasks which room they belong to whenever the tasks were read, also from the remote configuration, because others use them before
    /// <see cref="Init"/> is called again.
    /// </summary>
    public void OnAfterDeserialize()
    {
        foreach (var (room, data) in _tasksPackDataset)
            data?.Init(room);
    }
}
