namespace Lumora.House;

/// <summary>The kind of work that a task is. A renovation is a choice of furniture.</summary>
public enum RoomTaskType { Cleanup = 0, Preparation = 1, Renovation = 2 }

/// <summary>How a task is done: paid with one tap, or chosen from options.</summary>
public enum TaskType { Cleanup = 0, Decor = 1 }

/// <summary>The settings of one task, which are the same for every player. Only the save knows whether it is done.</summary>
public sealed class RoomTaskData
{
    [Stored] private RoomTaskType _roomTaskType;
    [Stored] private ITaskPrice _price = null!;

    public Room Room { get; private set; }
    public string Id { get; private set; } = "";
    public RoomTaskType RoomTaskType => _roomTaskType;
    public ITaskPrice Price => _price;
    public TaskType TaskType => _price is SingleTaskPrice ? TaskType.Cleanup : TaskType.Decor;
    public bool IsCompleted => HouseDataManager.IsRoomTaskCompleted(Room, Id);

    /// <summary>The task's name in reports. These names are older than those of the types.</summary>
    public string ActionName => _roomTaskType switch
    {
        RoomTaskType.Cleanup => "cleanup",
        RoomTaskType.Preparation => "renovation",
        RoomTaskType.Renovation => "decoration",
        _ => throw new ArgumentOutOfRangeException(nameof(RoomTaskType), _roomTaskType, null),
    };

    public void Init(Room room, string taskId) => (Room, Id) = (room, taskId);
}
