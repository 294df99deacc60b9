namespace Lumora.Events;

public sealed class SpawnThrowEventButton : EventContentButton
{
    protected override bool IsRunning => SpawnThrowEventManager.IsRunning;
    protected override Timer? Timer => SpawnThrowEventManager.Timer;

    protected override Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => SpawnThrowEventManager.CurrentContent.GetBadgeContent(parent);

    protected override void OnClicked() => BasePopup.Open<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam
    {
        State = SpawnThrowEventManager.ShowStartPopup ? SpawnThrowEventPopupState.Start : SpawnThrowEventPopupState.InProgress,
    });
}
