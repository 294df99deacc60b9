using Lumora.Data;
using Lumora.House;
using Lumora.Playthrough;
using Lumora.Tutorials;

namespace Lumora.Benchmarks;

/// <summary>Writes the save of a player who has come far, without playing for weeks.</summary>
internal static class SavedHouse
{
    /// <summary>Writes the save. Rooms before the current one are finished. Without a current one all are.</summary>
    public static void Write(string folder, Room? current = null)
    {
        using var handset = new Handset(seed: 1) { Folder = folder, Now = DateTime.UtcNow };
        handset.Launch();
        handset.Play(SensiblePlayer.Look);
        foreach (var room in RoomManager.RoomConfigs.Select(static config => config.Room))
        {
            RoomManager.Unlock(room);
            RoomManager.SetCurrent(room);
            handset.Play(() => HouseManager.GetRoomDownloadingHandler(room).DownloadAsync());
            if (room == current)
                break;
            Finish(room);
        }
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Look);
        PlayerDataManager.Receive(5000, Currency.Bucks, GamePlacement.Setup, CurrencyBarUpdateType.ApplyInstantly);
        handset.Play(static () => Engine.Wait.RealSeconds(5, Engine.Game.Running));
        // The save also has the lessons that the player knows.
        TutorialDataManager.Instance.Save();
        handset.Close();
    }

    private static void Finish(Room room)
    {
        foreach (var task in HouseStorage.GetRoomTasksPackData(room)!.Tasks)
        {
            var record = HouseDataManager.GetRoomDataManager(room);
            if (task.TaskType == TaskType.Decor)
                record.PurchaseRoomFurniture(task.Id, HousePlay.Style);
            record.CompleteTask(task.Id, task.TaskType == TaskType.Decor ? HousePlay.Style : 0);
        }
        foreach (var reward in room.Rewards() ?? [])
            HouseDataManager.CollectReward(room, reward);
        HouseDataManager.SetRoomProgress(room, 1);
        RoomManager.CompleteRoom(room);
    }
}
