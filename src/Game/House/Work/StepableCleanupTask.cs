namespace Lumora.House;

/// <summary>One step in cleaning something that stays. Each step leaves the look with the step's own number.</summary>
public sealed class StepableCleanupTask(SelectableRoomObject roomObject, int step) : BaseCleanupTask(step)
{
    public SelectableRoomObject RoomObject => roomObject;
    public int Step { get; } = step;

    protected override void OnCompleteInBackground(int result) => roomObject.SetSkinInBackground(result);
    protected override void OnResetInBackground() => roomObject.SetSkin(Step - 1);

    protected override async Task OnCompleteAsync(int result)
    {
        roomObject.PlayDustFx(result);
        roomObject.SetSkin(result);
        await roomObject.ChangeAsync();
        if (roomObject.IsDustFxPlaying)
            await Wait.Until(() => !roomObject.IsDustFxPlaying, Game.Running);
    }
}
