/*
 * Puts the currency farming event's button at home, with a look from the event's content that
 * follows its timer.
 */
namespace Lumora.Events;

public sealed class CurrencyFarmingEventButton : EventContentButton<BaseEventButtonContent>
{
    /// <summary>
    /// Derived from the finished flag alone, so it holds until the event finishes.
    /// </summary>
    protected override bool IsRunning => !CurrencyFarmingEventDataManager.IsEventFinished;

    protected override Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => CurrencyFarmingEventDataManager.CurrentContent.GetBadgeContent(parent);
    protected override void Bind(BaseEventButtonContent content) => content.SetData(CurrencyFarmingEventDataManager.Timer!);
    protected override void OnClicked() => BasePopup.Open<CurrencyFarmingEventInfoPopup>();
}
