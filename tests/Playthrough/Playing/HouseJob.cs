using Lumora.House;

namespace Lumora.Playthrough;

/// <summary>A task of the house, and the card that she means to take if it has any.</summary>
public sealed record HouseJob(RoomTaskData Task, int Style)
{
    public int Price => Task.Price is MultipleTaskPrice options ? options.Price[Style] : Task.Price.MinPrice;

    /// <summary>The room has the piece already, in another style.</summary>
    public bool IsRestyling => Task.IsCompleted;

    public bool IsDone => Task.TaskType == TaskType.Cleanup ? Task.IsCompleted : HouseDataManager.IsFurniturePurchased(Task.Room, Task.Id, Style);
}
