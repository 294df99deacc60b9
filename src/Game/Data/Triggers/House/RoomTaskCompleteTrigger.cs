/*
 * Asks HouseDataManager for the task's state at creation and listens for completions only if the
 * task is still open. As its data class derives from RoomUnlockTriggerData, FeatureTriggerFactory
 * must test for it before that type.
 */
using Lumora.House;

namespace Lumora.Data;

/// <summary>A condition that is met when this task of the room is completed.</summary>
public sealed class RoomTaskCompleteTriggerData : RoomUnlockTriggerData
{
    public string TaskId = "";
}

public sealed class RoomTaskCompleteTrigger : BaseGenericFeatureTrigger<RoomTaskCompleteTriggerData>
{
    public RoomTaskCompleteTrigger(RoomTaskCompleteTriggerData data) : base(data)
    {
        if (!UnlockIf(HouseDataManager.IsRoomTaskCompleted(data.TriggerRoom, data.TaskId)))
            HouseDataManager.TaskCompleted += OnTaskCompleted;
    }

    public override void Unsubscribe() => HouseDataManager.TaskCompleted -= OnTaskCompleted;

    private void OnTaskCompleted(Room room, string taskId, bool isDiscount) => UnlockIf(room == Data.TriggerRoom && taskId == Data.TaskId);
}
