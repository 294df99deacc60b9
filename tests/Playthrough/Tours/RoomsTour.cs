using Lumora.House;

namespace Lumora.Playthrough;

/// <summary>Takes pictures of both parts of every room: before any work, in each style, and with the styles mixed. The house is left finished without
/// being paid for.</summary>
public static class RoomsTour
{
    public const string Name = "Rooms";

    private static readonly (string Name, Func<int, int> StyleOfTask)[] Looks =
        [("mended", static _ => 0), ("seaside", static _ => 1), ("grand", static _ => 2), ("mixed", static task => task % 3)];

    /// <summary>Takes the pictures, beginning on the main page of a new profile.</summary>
    public static async Task Show(Tour tour)
    {
        DebugVariables.ShowUI = false;
        foreach (var room in RoomManager.RoomConfigs.Select(static config => config.Room))
        {
            RoomManager.Unlock(room);
            await HouseManager.DoMoveTo(room, 0, withGirl: true);
            await SensiblePlayer.Await($"{room} does not arrive", static () => HouseManager.CurrentRoomView.RoomView != null);
            var view = HouseManager.CurrentRoomView.RoomView!;
            await ShowParts(tour, view, "before");
            foreach (var (name, styleOfTask) in Looks)
            {
                foreach (var (index, task) in view.TaskPacks.SelectMany(static pack => pack.Tasks).Index())
                    HouseDataManager.CompleteTask(room, task.Id, task is BaseDecorationTask ? styleOfTask(index) : (task as StepableCleanupTask)?.Step ?? 0);
                view.Init(view.IsLowRes);
                await ShowParts(tour, view, name);
            }
        }
    }

    private static async Task ShowParts(Tour tour, RoomView view, string look)
    {
        for (var part = 0; part < view.ScreenCount; part++)
        {
            HouseManager.MoveTo(view.Room, part, withGirl: true);
            await view.Prepare(part);
            await Wait.Seconds(0.4, Game.Running);
            await tour.Take($"{Name}-{view.Room}-{look}-{part + 1}");
        }
    }
}
