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

    /// <summary>On the main page: waits for a room that is opening, or goes to the work that she can pay. Null when there is neither.</summary>
    public static Task? MoveAtHome(SensiblePlayer she, MainPage home)
    {
        var (room, shown) = (RoomManager.CurrentRoom, HouseManager.CurrentRoom);
        if (SensiblePlayer.IsHeldUp)
            return SensiblePlayer.Await("The main page stays busy", () => !SensiblePlayer.IsHeldUp || SensiblePlayer.Facing != home);
        // All tasks are done and the box is not here: the room page pays it.
        if (Affordable is null && (Open.Any() || room.IsCompleted()))
            return null;
        if (shown != room)
        {
            var nearer = home.Navigation.FindItem(shown.NavigationIndex() < room.NavigationIndex() ? shown.GetNextRoom() : shown.GetPreviousRoom())!;
            return she.Do(Deeds.Button, $"towards the {room}", 1, () => she.Tap(nearer), () => HouseManager.CurrentRoom != shown);
        }
        return HouseManager.CurrentRoomView.RoomView == null
            ? SensiblePlayer.Await($"The {room} does not arrive", static () => HouseManager.CurrentRoomView.RoomView != null)
            : she.Follow(home.DecorButton);
    }

    private static IEnumerable<RoomTaskData> Open => HouseStorage.GetRoomTasksPackData(RoomManager.CurrentRoom)?.Tasks.Where(static task => !task.IsCompleted)
        .OrderBy(static task => task.Id.Length).ThenBy(static task => task.Id, StringComparer.Ordinal) ?? Enumerable.Empty<RoomTaskData>();

    private static int PriceOf(RoomTaskData task) => task.Price is MultipleTaskPrice options ? options.Price[Style] : task.Price.MinPrice;
}
