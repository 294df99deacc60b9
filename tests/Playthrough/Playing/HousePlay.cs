using Lumora.Data;
using Lumora.House;

namespace Lumora.Playthrough;

/// <summary>What she means to do in the house. She takes the tasks in their order, and all furniture in the middle style.</summary>
public static class HousePlay
{
    public const int Style = 1;

    /// <summary>The next task of the current room, if she can pay it.</summary>
    public static RoomTaskData? Affordable => Open.FirstOrDefault() is { } task && PriceOf(task) <= PlayerDataManager.Bucks ? task : null;

    /// <summary>She leaves the board when her bucks do for two tasks, or for the room's last.</summary>
    public static bool IsWorthTheWay => Affordable is not null && Open.Take(2).Sum(PriceOf) <= PlayerDataManager.Bucks;

    private static IEnumerable<RoomTaskData> Open => HouseStorage.GetRoomTasksPackData(RoomManager.CurrentRoom)?.Tasks.Where(static task => !task.IsCompleted)
        .OrderBy(static task => task.Id.Length).ThenBy(static task => task.Id, StringComparer.Ordinal) ?? Enumerable.Empty<RoomTaskData>();

    private static int PriceOf(RoomTaskData task) => task.Price is MultipleTaskPrice options ? options.Price[Style] : task.Price.MinPrice;
}
