using Lumora.Shop;

namespace Lumora.Events;

public sealed class MergeCatchEventButton : EventContentButton
{
    protected override bool IsRunning => MergeCatchEventManager.IsRunning;
    protected override Timer? Timer => MergeCatchEventManager.Timer;

    protected override Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => MergeCatchEventManager.CurrentContent!.GetBadgeContent(parent);
    protected override void OnClicked() => BasePopup.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam { IsUserCaused = true });
}
