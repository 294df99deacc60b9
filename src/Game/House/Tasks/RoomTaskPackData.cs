namespace Lumora.House;

/// <summary>The tasks of one part of a room.</summary>
public sealed class RoomTaskPackData
{
    [Stored] private int _roomPart;
    [Stored] private SerializedDictionary<string, RoomTaskData> _tasks = [];

    public Room Room { get; private set; }
    public int RoomPart => _roomPart;
    public IReadOnlyDictionary<string, RoomTaskData> Tasks => _tasks;
    public bool IsCompleted => _tasks.Values.All(static task => task.IsCompleted);

    /// <summary>The lowest price of the cheapest open task. The largest number when all tasks are done.</summary>
    public int MinPrice => Cheapest?.MinPrice ?? int.MaxValue;
    /// <summary>The price of the dearest option of the cheapest open task. A player who has as much has a free choice there.</summary>
    public int NotificationPrice => Cheapest?.MaxPrice ?? int.MaxValue;
    public int TotalPrice => _tasks.Values.Sum(static task => task.Price.MaxPrice);

    private ITaskPrice? Cheapest => _tasks.Values.Where(static task => !task.IsCompleted).MinBy(static task => task.Price.MinPrice)?.Price;

    public void Init(Room room)
    {
        Room = room;
        foreach (var (id, task) in _tasks)
            task.Init(room, id);
    }
}
