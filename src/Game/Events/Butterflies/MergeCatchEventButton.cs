/*
 * Opens the trophy road when clicked, marked as the player's own action; running state, look and
 * timer all come from MergeCatchEventManager.
 */
using Lumora.Shop;

namespace Lumora.Events;

public sealed class MergeCatchEventButton : EventContentButton
{
    protected override bool IsRunning => MergeCatchEventManager.IsRunning;
    protected override EventContent Look => MergeCatchEventManager.CurrentContent!;
    protected override Timer? Timer => MergeCatchEventManager.Timer;

    protected override void OnClicked() => BasePopup.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam { IsUserCaused = true });
}
