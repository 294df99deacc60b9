/*
 * Tests the room and its predecessor once at creation, and waits for RoomCompleted if neither is
 * completed.
 */
using Lumora.House;

namespace Lumora.Data;

/// <summary>A condition that is met when the room before this one is completed.</summary>
public class RoomUnlockTriggerData : BaseTriggerData
{
    public Room TriggerRoom = Room.Wardrobe;
}

public sealed class RoomUnlockTrigger : BaseGenericFeatureTrigger<RoomUnlockTriggerData>
{
    public RoomUnlockTrigger(RoomUnlockTriggerData data) : base(data)
    {
        // The room's own completion counts too, so the condition holds even if the previous room
        // is not marked as completed.
        if (!UnlockIf(data.TriggerRoom.GetPreviousRoom().IsCompleted() || data.TriggerRoom.IsCompleted()))
            RoomManager.RoomCompleted += OnRoomCompleted;
    }

    public override void Unsubscribe() => RoomManager.RoomCompleted -= OnRoomCompleted;

    private void OnRoomCompleted(Room room) => UnlockIf(room.GetNextRoom() == Data.TriggerRoom || room == Data.TriggerRoom);
}
