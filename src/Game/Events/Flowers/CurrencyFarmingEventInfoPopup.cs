namespace Lumora.Events;

/// <summary>Shows the player's progress in the flower event, the prize of the next step, and how much each flower counts.</summary>
public sealed class CurrencyFarmingEventInfoPopup : EventPopup<CurrencyFarmingEventInfoPopupContent>
{
    protected override Task<CurrencyFarmingEventInfoPopupContent> Load() => CurrencyFarmingEventDataManager.CurrentContent.GetInfoPopupContent(Transform);
    protected override BaseUiAnimation GetAnimation(CurrencyFarmingEventInfoPopupContent content) => content.Animation;

    protected override void OnContentOpenStart(ViewParam? viewParam)
    {
        Content.OnOpenStart();
        Content.TimerElapsed += Close;
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }
}
