/*
 * Turns the completion, unlocking, tasks and rewards of rooms into reports, which are built inside
 * Analytics.Send at the moment of the event. Init adds handlers that are never removed, so a
 * second call would double each report.
 */
using Lumora.Data;
using Lumora.House;
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>Reports of the house: its rooms, the tasks in them, and their rewards.</summary>
public static class HouseAnalytics
{
    public static void Init()
    {
        RoomManager.RoomCompleted += static room => TrackRoom("room_finished", room);
        RoomManager.Unlocked += static room => TrackRoom("room_unlocked", room);
        RoomTask.Completed += OnTaskCompleted;
        RoomPage.RewardApplied += OnRewardApplied;
    }

    private static void TrackRoom(string name, Room room) => Analytics.Send(() => Analytics.TrackEvent(name, $"{room}", Analytics.Context));

    private static void OnTaskCompleted(RoomTask task, bool reCompleted)
    {
        // A repeated completion is neither reported nor passed on to AnalyticsDataManager.
        if (reCompleted)
            return;
        Analytics.Send(() =>
        {
            var action = JsonConvert.SerializeObject(new { type = task.Data.ActionName, where = AnalyticsDataManager.GetRoomPinId(task.Room) });
            // The shift by one keeps a Result of 0, sent as 1, distinct from the 0 of a cleanup
            // task.
            var option = task is BaseCleanupTask ? 0 : task.Result + 1;
            Analytics.Event("room_action", option, task.TotalCompletedTaskCount, action, task.TotalTaskCount, 0, Analytics.Context, $"{task.Room}:{task.RoomPart + 1}");
        });
        // Stands outside Send, so it also runs when consent was taken back or the report threw.
        AnalyticsDataManager.OnRoomTaskCompleted();
    }

    private static void OnRewardApplied(Room room, int rewardIndex, int totalRewards, BaseReward reward) => Analytics.Send(() =>
    {
        var given = JsonConvert.SerializeObject(new { reward = reward.Name, id = reward.RewardId });
        // The index is sent counted from 1: index 0 of 3 rewards gives 1 and 3.
        Analytics.Event("room_milestone", rewardIndex + 1, totalRewards, given, 0, 0, Analytics.Context, $"{room}");
    });
}
