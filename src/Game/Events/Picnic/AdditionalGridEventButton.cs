/*
 * Feeds the event's button from the manager's static state and opens the info popup on a click.
 */
namespace Lumora.Events;

public sealed class AdditionalGridEventButton : EventContentButton
{
    protected override bool IsRunning => AdditionalGridEventDataManager.IsEventRunning;
    protected override EventContent Look => AdditionalGridEventDataManager.CurrentContent!;
    protected override Timer? Timer => AdditionalGridEventDataManager.Timer;

    /// <summary>
    /// No Opened callback is passed, so this click does not itself call OnInfoPopupShown, as the
    /// daily reminder does.
    /// </summary>
    protected override void OnClicked() => BasePopup.Open<AdditionalGridEventInfoPopup>(new ViewParam());
}
