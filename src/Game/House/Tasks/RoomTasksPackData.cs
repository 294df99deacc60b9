namespace Lumora.House;

/// <summary>The tasks of one room, part by part.</summary>
public sealed class RoomTasksPackData
{
    [Stored] private List<RoomTaskPackData> _packs = [];

    public IReadOnlyList<RoomTaskPackData> Packs => _packs;
}

public sealed class RoomTaskPackData
{
    [Stored] private SerializedDictionary<string, RoomTaskData> _tasks = [];

    public IReadOnlyDictionary<string, RoomTaskData> Tasks => _tasks;
}

public sealed class RoomTaskData
{
    [Stored] private RoomTaskType _roomTaskType;

    public RoomTaskType RoomTaskType => _roomTaskType;
}

/// <summary>A renovation is a choice of furniture.</summary>
public enum RoomTaskType { Cleanup = 0, Preparation = 1, Renovation = 2 }
