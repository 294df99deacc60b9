/*
 * Puts the merge catch event's button at home, with a look from the event's content that follows
 * its timer; a click opens the trophy road popup, marked as caused by the user.
 */
using Lumora.Shop;

namespace Lumora.Events;

public sealed class MergeCatchEventButton : EventContentButton<BaseEventButtonContent>
{
    protected override bool IsRunning => MergeCatchEventManager.IsRunning;

    protected override Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => MergeCatchEventManager.CurrentContent!.GetBadgeContent(parent);
    protected override void Bind(BaseEventButtonContent content) => content.SetData(MergeCatchEventManager.Timer!);
    protected override void OnClicked() => BasePopup.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam { IsUserCaused = true });
}
