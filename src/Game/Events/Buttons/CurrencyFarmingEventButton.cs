namespace Lumora.Events;

public sealed class CurrencyFarmingEventButton : EventContentButton
{
    protected override bool IsRunning => CurrencyFarmingEventDataManager.IsEventRunning;
    protected override Timer? Timer => CurrencyFarmingEventDataManager.Timer;

    protected override Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => CurrencyFarmingEventDataManager.CurrentContent.GetBadgeContent(parent);
    protected override void OnClicked() => BasePopup.Open<CurrencyFarmingEventInfoPopup>();
}
