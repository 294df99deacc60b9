/*
 * Feeds the event button from the basketball manager's current state and opens the event's popup.
 */
namespace Lumora.Events;

public sealed class SpawnThrowEventButton : EventContentButton
{
    protected override bool IsRunning => SpawnThrowEventManager.IsRunning;
    protected override EventContent Look => SpawnThrowEventManager.CurrentContent;
    protected override Timer? Timer => SpawnThrowEventManager.Timer;

    /// <summary>
    /// The state is chosen at each click: Start while ShowStartPopup is true, otherwise InProgress.
    /// </summary>
    protected override void OnClicked() => BasePopup.Open<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam
    {
        State = SpawnThrowEventManager.ShowStartPopup ? SpawnThrowEventPopupState.Start : SpawnThrowEventPopupState.InProgress,
    });
}
