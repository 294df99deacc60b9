using Lumora.Data;
using Lumora.House;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>A counter that is 1 while the player can pay for the next job in the house, searching from one room onwards.</summary>
/// <param name="checkOnlyCurrent">Whether to search anew only when the view of the current room has loaded, and not for other rooms.</param>
public sealed class DecorItemNotification(bool checkOnlyCurrent) : BaseItemNotification
{
    /// <summary>The room in which the last search for a job ended.</summary>
    private Room _currentRoom = Room.Placeholder;

    protected override void Subscribe()
    {
        HouseManager.Loaded += OnHouseLoaded;
        RoomBasis.ViewLoaded += OnViewLoaded;
        RoomBasis.LockedViewLoaded += OnViewLoaded;
        HouseDataManager.TaskCompleted += (_, _, _) => Recalculate();
        PlayerDataManager.CurrencyChanged += () => Recalculate(_currentRoom);
        HouseStorage.Reloaded += () => Recalculate(_currentRoom);
        TutorialController.IsDecoreAvailableChanged += _ => Recalculate();
        TutorialController.Complete += lesson =>
        {
            if (lesson == TutorialId.Decor)
                Recalculate();
        };
    }

    protected override void Recalculate() => Recalculate(RoomManager.CurrentRoom);

    private void Recalculate(Room room) => Amount = TutorialController.IsDecorAvailable && FindPack(room)?.NotificationPrice <= PlayerDataManager.Bucks ? 1 : 0;

    private RoomTaskPackData? FindPack(Room room)
    {
        _currentRoom = room;
        if (room == Room.Placeholder || !HouseManager.IsLoadedOnce)
            return null;
        return HouseStorage.GetRoomTasksPackData(room)?.GetCurrentPack()
            ?? (room.GetNextRoom() is var next and not Room.Placeholder && next != room ? FindPack(next) : null);
    }

    private void OnHouseLoaded()
    {
        HouseManager.Loaded -= OnHouseLoaded;
        Recalculate();
    }

    private void OnViewLoaded(RoomBasis slot)
    {
        if (!checkOnlyCurrent || slot.Room == RoomManager.CurrentRoom)
            Recalculate(slot.Room);
    }
}
