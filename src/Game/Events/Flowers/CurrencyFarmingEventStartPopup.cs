/*
 * Loads the start content, connects its signals and records that the player has seen the start.
 * Begin leads to the board, while the content's timer only closes the popup.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Shows how flowers are won, and leads to the board.</summary>
public sealed class CurrencyFarmingEventStartPopup : EventPopup<CurrencyFarmingEventStartPopupContent>
{
    public static event Action? BeginClicked;

    public BaseButton Button => Content.BeginButton;

    protected override Task<CurrencyFarmingEventStartPopupContent> Load() => CurrencyFarmingEventDataManager.CurrentContent.GetStartPopupContent(Transform);
    protected override BaseUiAnimation GetAnimation(CurrencyFarmingEventStartPopupContent content) => content.Animation;

    protected override void OnContentOpenStart(ViewParam? viewParam)
    {
        Content.OnOpenStart();
        Content.BeginClicked += OnBeginClicked;
        Content.TimerElapsed += Close;
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        Content.OnOpenComplete();
        // Until this is saved, CurrencyFarmingEventStartOpenAction stays active during the event
        // and CurrencyFarmingEntry stays off the strip.
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }

    private void OnBeginClicked()
    {
        // Raised first, so that the start is reported before the popup closes and the page
        // changes.
        BeginClicked.Raise();
        Close();
        TransitionManager.OpenPageBehindFade<MergePage>();
    }
}
