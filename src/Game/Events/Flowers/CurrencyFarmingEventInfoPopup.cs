namespace Lumora.Events;

/// <summary>How full the window box is, what it will bring, and what each flower is worth.</summary>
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
