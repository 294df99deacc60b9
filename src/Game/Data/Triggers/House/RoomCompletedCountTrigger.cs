using Lumora.House;

namespace Lumora.Data;

/// <summary>A condition on the number of completed rooms, which stands on the left of the operator.</summary>
public sealed class RoomCompletedCountTriggerData : BaseTriggerData
{
    public int Count;
    /// <summary>The operator of the comparison: "==", "&gt;", "&gt;=", "&lt;" or "&lt;=".</summary>
    public string? Operator;
}

public sealed class RoomCompletedCountTrigger : BaseGenericFeatureTrigger<RoomCompletedCountTriggerData>
{
    public RoomCompletedCountTrigger(RoomCompletedCountTriggerData data) : base(data)
    {
        if (!UnlockIf(IsMet))
            HouseDataManager.RoomCompleted += OnRoomCompleted;
    }

    private bool IsMet => Data.Operator is "==" or ">" or ">=" or "<" or "<="
        ? Data.Operator.Operator(HouseDataManager.CompletedRooms, Data.Count)
        : throw new ArgumentOutOfRangeException(nameof(Data.Operator), Data.Operator, null);

    public override void Unsubscribe() => HouseDataManager.RoomCompleted -= OnRoomCompleted;

    private void OnRoomCompleted(Room room) => UnlockIf(IsMet);
}
