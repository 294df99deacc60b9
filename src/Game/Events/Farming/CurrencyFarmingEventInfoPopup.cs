namespace Lumora.Events;

/// <summary>How full the window box is, what it will bring, and what each flower is worth.</summary>
public sealed class CurrencyFarmingEventInfoPopup : CurrencyFarmingEventPopup<CurrencyFarmingEventInfoPopupContent>
{
    protected override Task<CurrencyFarmingEventInfoPopupContent> Load(CurrencyFarmingEventContent source) => source.GetInfoPopupContent(Transform);
    protected override BaseUiAnimation AnimationOf(CurrencyFarmingEventInfoPopupContent content) => content.Animation;

    protected override void OnContentReady()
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
