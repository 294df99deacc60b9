using Lumora.Meta;

namespace Lumora.House;

/// <summary>A task in a loaded room: its pin, and what it does to the room's objects. It lives as long as the room's view.</summary>
public abstract class RoomTask
{
    /// <summary>Raised when the animations of a finished task are over, with true if it had been done before.</summary>
    public static event Action<RoomTask, bool>? Completed;

    public required string Id { get; init; }
    public required RoomObjectPin Pin { get; init; }
    /// <summary>The ids of the tasks that must be done before this one's pin can be shown.</summary>
    public IReadOnlyList<string> DependsOnTaskIds { get; init; } = [];
    /// <summary>Moves the further objects that come and go with the task.</summary>
    public required ICompleteAction CompleteAction { get; init; }

    public Room Room { get; private set; }
    public int RoomPart { get; private set; }
    public TaskPack TaskPack { get; private set; } = null!;

    public RoomTaskData Data => HouseStorage.GetRoomTaskData(Room, Id) ?? Pin.Data!;
    public TaskType TaskType => Data.TaskType;
    public bool IsCompleted => HouseDataManager.IsRoomTaskCompleted(Room, Id);
    /// <summary>The chosen option, or the step of a cleaning. -1 while the task is not done.</summary>
    public int Result => HouseDataManager.GetRoomTaskResult(Room, Id);

    public bool IsDependsTaskExists => DependsOnTaskIds.Count > 0;
    public bool IsDependsTaskCompleted => DependsOnTaskIds.All(id => HouseDataManager.IsRoomTaskCompleted(Room, id));
    public bool IsTaskPackCompleted => TaskPack.IsCompleted;
    public bool CanBeShowPin => !IsCompleted || (IsAvailableAfterTaskPackCompleted && IsTaskPackCompleted);
    public bool IsAvailablePin => CanBeShowPin && IsDependsTaskCompleted;

    /// <summary>The number of tasks in the whole room.</summary>
    public int TotalTaskCount => HouseStorage.GetRoomTasksPackData(Room)?.Tasks.Count() ?? 0;
    public int TotalCompletedTaskCount => HouseStorage.GetRoomTasksPackData(Room)?.Tasks.Count(static task => task.IsCompleted) ?? 0;

    protected abstract bool IsAvailableAfterTaskPackCompleted { get; }

    public static void ShowNotEnoughPopup(int price) => Shortage.Explain(price, Currency.Bucks);

    public void Init(RoomView roomView, Room room, int roomPart, TaskPack taskPack)
    {
        (Room, RoomPart, TaskPack) = (room, roomPart, taskPack);
        Pin.Init(roomView, room, roomPart, Id);
        Pin.Clicked = PinOnClicked;
        Pin.DiscountClicked = () => PinOnDiscountClicked().Forget();
        if (IsCompleted)
            CompleteInBackground(Result);
    }

    /// <summary>Saves the task's result and returns. <see cref="Completed"/> is raised when the room has changed.</summary>
    public void Complete(int result, bool isDiscount) => Play(result, isDiscount).Forget();

    public void ImitatePinOnClicked() => PinOnClicked();

    /// <summary>Lets the room look as it did before the task. The save stays as it is.</summary>
    public void ResetInBackground()
    {
        OnResetInBackground();
        CompleteAction.OnResetInBackground();
    }

    public Task ShowPin()
    {
        if (!IsAvailablePin || Pin == null)
            return Task.CompletedTask;
        Pin.SetData(Data);
        return Pin.DoShow();
    }

    public Task HidePin() => Pin == null ? Task.CompletedTask : Pin.DoHide();

    /// <summary>Whether the player could pay for the task at a discount.</summary>
    /// <param name="discount">The discount, in percent.</param>
    public abstract bool IsEnoughWithDiscount(int discount);

    protected abstract void PinOnClicked();
    protected virtual Task PinOnDiscountClicked() => Task.CompletedTask;
    protected abstract void OnCompleteInBackground(int result);
    protected abstract void OnResetInBackground();
    protected abstract Task OnCompleteAsync(int result);

    private void CompleteInBackground(int result)
    {
        OnCompleteInBackground(result);
        CompleteAction.OnCompleteInBackground();
    }

    private async Task Play(int result, bool isDiscount)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var reCompleted = IsCompleted;
        HouseDataManager.CompleteTask(Room, Id, result, isDiscount);
        await TaskPack.HidePins();
        // The room may have been unloaded meanwhile, but its rewards are due all the same.
        if (Pin != null)
            await Task.WhenAll(CompleteAction.OnCompleteAsync(), OnCompleteAsync(result));
        if (Game.IsRunning)
            Completed.Raise(this, reCompleted);
    }
}
