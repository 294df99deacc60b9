namespace Lumora.House;

/// <summary>The live tasks of one part of a room.</summary>
public sealed class TaskPack(int roomPart, IReadOnlyList<RoomTask> tasks)
{
    public static event Action<TaskPack>? PinsShowed;

    public Room Room { get; private set; }
    public int Index { get; private set; }
    public int TotalPacks { get; private set; }
    public int RoomPart => roomPart;
    public IReadOnlyList<RoomTask> Tasks => tasks;

    public bool IsLast => Index + 1 == TotalPacks;
    public bool IsCompleted => tasks.All(static task => task.IsCompleted);
    public int CompletedCount => tasks.Count(static task => task.IsCompleted);

    public void Init(RoomView roomView, Room room, int index, int totalPacks)
    {
        (Room, Index, TotalPacks) = (room, index, totalPacks);
        foreach (var task in tasks)
            task.Init(roomView, room, roomPart, this);
    }

    public RoomTask? GetTask(string id) => tasks.FirstOrDefault(task => task.Id == id);
    public List<RoomTask> GetAvailablePins() => [.. tasks.Where(static task => task.IsAvailablePin)];

    public async Task ShowPins()
    {
        await Task.WhenAll(tasks.Select(static task => task.ShowPin()));
        PinsShowed.Raise(this);
    }

    public Task HidePins() => Task.WhenAll(tasks.Select(static task => task.HidePin()));
}
