using Lumora.Data;
using Lumora.Online;

namespace Lumora.House;

/// <summary>The saved house: the room that is being worked on, and a record for each room. Events are raised after the save.</summary>
public sealed class HouseDataManager : SingletonCloudSavableDataManager<HouseDataManager, HouseData>
{
    /// <summary>The records of all rooms. They are made together, so that the cloud knows every room before anybody has entered it.</summary>
    private readonly Dictionary<Room, RoomDataManager> _rooms =
        Enum.GetValues<Room>().Where(static room => room != Room.Placeholder).ToDictionary(static room => room, static room => new RoomDataManager(room));

    /// <summary>
    /// Raised when an option of a piece of furniture was obtained, with the room, the task's id, the option, how it was obtained and whether at a
    /// discount.
    /// </summary>
    public static event Action<Room, string, int, SourceType, bool>? PurchasedFurniture;
    public static event Action<Room>? RoomCompleted;
    /// <summary>Raised when a task was done, with the room, the task's id and whether at a discount.</summary>
    public static event Action<Room, string, bool>? TaskCompleted;
    public static event Action<BaseReward>? RewardCollected;

    public static IReadOnlyDictionary<Room, RoomDataManager> RoomDataManagers => Instance._rooms;
    public static Room CurrentRoom => Instance.Data.CurrentRoom;
    public static int CompletedRooms => Instance._rooms.Values.Count(static room => room.IsCompleted);

    public static RoomDataManager GetRoomDataManager(Room room) => Instance._rooms.TryGetValue(room, out var manager) ? manager : Instance._rooms[room] = new(room);

    public static bool IsRoomUnlocked(Room room) => GetRoomDataManager(room).IsUnlocked || room == Room.Hall;
    public static bool IsRoomCompleted(Room room) => GetRoomDataManager(room).IsCompleted;
    public static float RoomProgress(Room room) => GetRoomDataManager(room).RoomProgress;
    public static bool IsRewardCollected(Room room, string rewardId) => GetRoomDataManager(room).IsRewardCollected(rewardId);

    public static bool IsRoomTaskCompleted(Room room, string taskId) => GetRoomDataManager(room).IsRoomTaskCompleted(taskId);
    /// <summary>The option or step with which a task was completed. -1 for a task that is not completed.</summary>
    public static int GetRoomTaskResult(Room room, string taskId) => GetRoomDataManager(room).GetRoomTaskResult(taskId);
    public static int GetCompletedTasksCount(Room room) => GetRoomDataManager(room).CompletedTasksCount;
    /// <summary>The number of completed tasks in the whole house.</summary>
    public static int GetCompletedPinsCount() => Instance._rooms.Values.Sum(static room => room.CompletedTasksCount);

    public static bool IsFurniturePurchased(Room room, string tag, int index) => GetRoomDataManager(room).IsFurniturePurchased(tag, index);
    public static int GetOwnedFurnitureCount(Room room, string tag) => GetRoomDataManager(room).GetOwnedFurnitureCount(tag);
    /// <summary>The number of the room's pieces of furniture that the player owns in this style.</summary>
    public static int GetPurchasedFurnitureCount(Room room, int index) => HouseStorage.GetRenovationTaskIds(room).Count(tag => IsFurniturePurchased(room, tag, index));

    public static void UnlockRoom(Room room) => GetRoomDataManager(room).Unlock();
    public static void SetRoomProgress(Room room, float progress) => GetRoomDataManager(room).RoomProgress = progress;
    public static void ClearRewards(Room room) => GetRoomDataManager(room).ClearRewards();
    /// <summary>Puts an option of a piece of furniture in use, without buying it.</summary>
    public static void UseRoomFurniture(Room room, string tag, int index) => GetRoomDataManager(room).UseRoomFurniture(tag, index);

    public static void SetCurrentRoom(Room room)
    {
        Instance.Data.CurrentRoom = room;
        Instance.Save();
    }

    public static void CurrentRoomComplete(Room room)
    {
        GetRoomDataManager(room).Complete();
        RoomCompleted.Raise(room);
    }

    public static void CompleteTask(Room room, string taskId, int result, bool isDiscount = false)
    {
        GetRoomDataManager(room).CompleteTask(taskId, result);
        TaskCompleted.Raise(room, taskId, isDiscount);
    }

    public static void CollectReward(Room room, BaseReward reward)
    {
        GetRoomDataManager(room).CollectReward(reward.ID);
        RewardCollected.Raise(reward);
    }

    /// <summary>Records an option of a piece of furniture as owned, and puts it in use.</summary>
    public static void PurchaseRoomFurniture(Room room, string tag, int index, SourceType source, bool isDiscount = false)
    {
        GetRoomDataManager(room).PurchaseRoomFurniture(tag, index);
        PurchasedFurniture.RaiseEach(handler => handler(room, tag, index, source, isDiscount));
    }

    /// <summary>Moves the rooms of an old save into files of their own.</summary>
    public static void Migrate()
    {
        if (Instance.Data.RoomDatas.Count == 0)
            return;
        foreach (var (room, data) in Instance.Data.RoomDatas)
            GetRoomDataManager(room).SetData(data);
        Instance.Data.RoomDatas.Clear();
        Instance.Save();
    }

    public static new void ResetAndSave()
    {
        InstanceResetAndSave();
        foreach (var room in Instance._rooms.Values)
            room.ResetAndSave();
    }
}
