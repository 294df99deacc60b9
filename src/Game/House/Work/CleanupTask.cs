/*
 * Saves 0 as its result, since -1 means not done, and ignores that number when it hides, shows or
 * removes its objects.
 */
namespace Lumora.House;

/// <summary>A task that clears rubbish away.</summary>
public sealed class CleanupTask(IReadOnlyList<RoomObject> roomObjects) : BaseCleanupTask(0)
{
    protected override void OnCompleteInBackground(int result) => roomObjects.SetActive(false);
    protected override void OnResetInBackground() => roomObjects.SetActive(true);
    protected override Task OnCompleteAsync(int result) => roomObjects.RemoveAsync();
}
