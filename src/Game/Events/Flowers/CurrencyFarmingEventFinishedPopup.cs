/*
 * Shows the finish content of the last run until OK is clicked, and passes opening and closing on
 * to that content.
 */
namespace Lumora.Events;

/// <summary>Shows the town full of flowers, once after each flower event.</summary>
public sealed class CurrencyFarmingEventFinishedPopup : EventPopup<CurrencyFarmingEventFinishedPopupContent>
{
    public BaseButton Button => Content.OkButton;

    /// <summary>
    /// CurrentContent has no fallback for an unknown id. IsFinishScreenDue checks that the content
    /// exists.
    /// </summary>
    protected override Task<CurrencyFarmingEventFinishedPopupContent> Load() => CurrencyFarmingEventDataManager.CurrentContent.GetFinishPopupContent(Transform);
    protected override BaseUiAnimation GetAnimation(CurrencyFarmingEventFinishedPopupContent content) => content.Animation;
    protected override void OnContentOpenStart(ViewParam? viewParam) => Content.OkClick += Close;

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        // This also saves the result as seen, which lets the next run be set up.
        Content.OnOpenComplete();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }
}
