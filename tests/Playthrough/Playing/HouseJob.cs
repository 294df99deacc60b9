using Lumora.House;

namespace Lumora.Playthrough;

/// <summary>A job in the house, and the number of the style that the player means to take if there is a choice.</summary>
public sealed record HouseJob(RoomTaskData Task, int Style)
{
    public int Price => Task.Price is MultipleTaskPrice options ? options.Price[Style] : Task.Price.MinPrice;

    /// <summary>Whether the room already has the piece, in another style.</summary>
    public bool IsRestyling => Task.IsCompleted;

    public bool IsDone => Task.TaskType == TaskType.Cleanup ? Task.IsCompleted : HouseDataManager.IsFurniturePurchased(Task.Room, Task.Id, Style);
}
