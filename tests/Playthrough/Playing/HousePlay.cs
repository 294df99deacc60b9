using Lumora.Data;
using Lumora.House;

namespace Lumora.Playthrough;

/// <summary>What she means to do in the house. She takes the tasks in their order, and all furniture in the middle style.</summary>
public static class HousePlay
{
    public const int Style = 1;

    /// <summary>The next task of the current room, if she can pay it. In the other flows she leaves the house to the missions.</summary>
    public static RoomTaskData? Affordable => ConstantsConfig.IsDefaultFlow && Open.FirstOrDefault() is { } task && PriceOf(task) <= PlayerDataManager.Bucks ? task : null;

    /// <summary>She leaves the board as soon as she can pay a task; for the Hall's small ones, when her bucks do for two.</summary>
    public static bool IsWorthTheWay(SensiblePlayer she) => !she.AwaitsContent && Affordable is { } task
        && (task.Room != Room.Hall || Open.Take(2).Sum(PriceOf) <= PlayerDataManager.Bucks);

    /// <summary>On the main page: waits for a room that is opening, or goes to the work that she can pay. Null when there is neither.</summary>
    public static Task? MoveAtHome(SensiblePlayer she, MainPage home)
    {
        var (room, shown) = (RoomManager.CurrentRoom, HouseManager.CurrentRoom);
        if (SensiblePlayer.IsHeldUp)
            return SensiblePlayer.Await("The main page stays busy", () => !SensiblePlayer.IsHeldUp || SensiblePlayer.Facing != home);
        // All tasks are done and the box is not here: the room page pays it.
        if (she.AwaitsContent || !ConstantsConfig.IsDefaultFlow || (Affordable is null && (Open.Any() || room.IsCompleted())))
            return null;
        if (shown != room)
        {
            var nearer = home.Navigation.FindItem(shown.NavigationIndex() < room.NavigationIndex() ? shown.GetNextRoom() : shown.GetPreviousRoom())!;
            return she.Do(Deeds.Button, $"towards the {room}", 1, () => she.Tap(nearer), () => HouseManager.CurrentRoom != shown);
        }
        if (HouseManager.CurrentRoomView.RoomView == null)
            return AwaitRoom(she, HouseManager.CurrentRoomView);
        // The badge waits until she could take any style.
        return Affordable?.Price.MaxPrice <= PlayerDataManager.Bucks ? MainScreen.FollowBadge(she, home, home.DecorButton) : she.Follow(home.DecorButton);
    }

    /// <summary>A room that is not here must say so. She tries again where it offers that, and otherwise comes back later.</summary>
    private static async Task AwaitRoom(SensiblePlayer she, RoomBasis slot)
    {
        await Wait.RealSeconds(3, Game.Running);
        await SensiblePlayer.Await($"The {slot.Room} does not arrive, and nothing says why", () => slot.RoomView != null || Notice() != null || SensiblePlayer.Facing is not MainPage);
        if (Notice()?.AllBelow<BaseButton>().Where(static button => button.Object.Active).MinBy(static button => MathF.Abs(button.Position.X)) is { } retry)
        {
            await she.Tap(retry);
            await Wait.RealSeconds(3, Game.Running);
        }
        if (slot.RoomView == null && Notice() != null)
            she.PutOffContent();

        RoomDownloadInfoView? Notice() => slot.AllBelow<RoomDownloadInfoView>().FirstOrDefault(static notice => notice.Object.Active);
    }

    private static IEnumerable<RoomTaskData> Open => HouseStorage.GetRoomTasksPackData(RoomManager.CurrentRoom)?.Tasks.Where(static task => !task.IsCompleted)
        .OrderBy(static task => task.Id.Length).ThenBy(static task => task.Id, StringComparer.Ordinal) ?? Enumerable.Empty<RoomTaskData>();

    private static int PriceOf(RoomTaskData task) => task.Price is MultipleTaskPrice options ? options.Price[Style] : task.Price.MinPrice;
}
