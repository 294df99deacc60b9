/*
 * Puts the spawn throw event's button at home, with a look from the event's content that follows
 * its timer.
 */
namespace Lumora.Events;

public sealed class SpawnThrowEventButton : EventContentButton<BaseEventButtonContent>
{
    protected override bool IsRunning => SpawnThrowEventManager.IsRunning;

    protected override Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => SpawnThrowEventManager.CurrentContent.GetBadgeContent(parent);
    protected override void Bind(BaseEventButtonContent content) => content.SetData(SpawnThrowEventManager.Timer!);

    /// <summary>
    /// The state is read at each click: Start while ShowStartPopup is true, otherwise InProgress.
    /// </summary>
    protected override void OnClicked() => BasePopup.Open<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam
    {
        State = SpawnThrowEventManager.ShowStartPopup ? SpawnThrowEventPopupState.Start : SpawnThrowEventPopupState.InProgress,
    });
}
