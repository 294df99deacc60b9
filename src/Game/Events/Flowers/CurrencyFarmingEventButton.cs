/*
 * Feeds the event's button and opens the info popup. It stops counting as running when no step is
 * left.
 */
namespace Lumora.Events;

public sealed class CurrencyFarmingEventButton : EventContentButton
{
    protected override bool IsRunning => !CurrencyFarmingEventDataManager.IsEventFinished;
    protected override EventContent Look => CurrencyFarmingEventDataManager.CurrentContent;
    protected override Timer? Timer => CurrencyFarmingEventDataManager.Timer;

    protected override void OnClicked() => BasePopup.Open<CurrencyFarmingEventInfoPopup>();
}
