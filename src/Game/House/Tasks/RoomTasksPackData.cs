namespace Lumora.House;

/// <summary>The tasks of one room, part by part, and the rewards that its progress bar pays.</summary>
public sealed class RoomTasksPackData
{
    [Stored] private List<RoomTaskPackData> _packs = [];
    [Stored] private BaseReward[] _rewards = [];

    public Room Room { get; private set; }
    public IReadOnlyList<RoomTaskPackData> Packs => _packs;
    public BaseReward[] Rewards => _rewards;
    /// <summary>The tasks of all parts.</summary>
    public IEnumerable<RoomTaskData> Tasks => _packs.SelectMany(static pack => pack.Tasks.Values);
    public bool IsCompleted => GetCurrentPack() is null;

    public RoomTaskPackData this[int index] => _packs[index];

    public void Init(Room room)
    {
        Room = room;
        foreach (var pack in _packs)
            pack.Init(room);
    }

    public RoomTaskPackData? GetCurrentPack() => _packs.Find(static pack => !pack.IsCompleted);
    public RoomTaskData? GetTaskData(string taskId) => _packs.Find(pack => pack.Tasks.ContainsKey(taskId))?.Tasks[taskId];
}
