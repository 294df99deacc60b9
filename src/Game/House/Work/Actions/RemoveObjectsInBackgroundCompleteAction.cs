namespace Lumora.House;

/// <summary>Takes objects away at once. It brings back only those that it took, because another task may have cleared the others.</summary>
public sealed class RemoveObjectsInBackgroundCompleteAction(IReadOnlyList<RoomObject> roomObjects) : ICompleteAction
{
    private readonly List<RoomObject> _taken = [];

    public Task OnCompleteAsync()
    {
        OnCompleteInBackground();
        return Task.CompletedTask;
    }

    public void OnReset() => OnResetInBackground();

    public void OnCompleteInBackground()
    {
        _taken.AddRange(roomObjects.Where(static thing => thing.Object.ActiveSelf));
        roomObjects.SetActive(false);
    }

    public void OnResetInBackground()
    {
        _taken.SetActive(true);
        _taken.Clear();
    }
}
