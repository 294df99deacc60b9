/*
 * Supplies the base popup with the finish screen's content and animation, closes when OK is
 * clicked, and passes the end of opening and the start of closing on to the content.
 */
namespace Lumora.Events;

/// <summary>The town in bloom, once after each flower event.</summary>
public sealed class CurrencyFarmingEventFinishedPopup : CurrencyFarmingEventPopup<CurrencyFarmingEventFinishedPopupContent>
{
    public BaseButton Button => Content.OkButton;

    protected override Task<CurrencyFarmingEventFinishedPopupContent> Load(CurrencyFarmingEventContent source) => source.GetFinishPopupContent(Transform);
    protected override BaseUiAnimation AnimationOf(CurrencyFarmingEventFinishedPopupContent content) => content.Animation;
    /// <summary>
    /// Never unsubscribed, because the base class destroys the content after each closing.
    /// </summary>
    protected override void OnContentReady() => Content.OkClick += Close;

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        Content.OnOpenComplete();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }
}
