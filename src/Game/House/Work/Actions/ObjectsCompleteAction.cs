namespace Lumora.House;

/// <summary>
/// Moves objects in or out along with a task. What came with one option stays while the player tries another, because the room's light would flicker
/// otherwise.
/// </summary>
public abstract class ObjectsCompleteAction(IReadOnlyList<RoomObject> roomObjects, bool adds) : ICompleteAction
{
    private bool _isDone;

    public Task OnCompleteAsync() => Move(isDone: true);
    public void OnReset() => Move(isDone: false).Forget();
    public void OnCompleteInBackground() => Put(isDone: true);
    public void OnResetInBackground() => Put(isDone: false);

    private Task Move(bool isDone)
    {
        if (_isDone == isDone)
            return Task.CompletedTask;
        _isDone = isDone;
        return isDone == adds ? roomObjects.InstallAsync() : roomObjects.RemoveAsync();
    }

    private void Put(bool isDone)
    {
        _isDone = isDone;
        roomObjects.SetActive(isDone == adds);
    }
}

public sealed class AddObjectsCompleteAction(IReadOnlyList<RoomObject> roomObjects) : ObjectsCompleteAction(roomObjects, adds: true);
public sealed class RemoveObjectsCompleteAction(IReadOnlyList<RoomObject> roomObjects) : ObjectsCompleteAction(roomObjects, adds: false);
