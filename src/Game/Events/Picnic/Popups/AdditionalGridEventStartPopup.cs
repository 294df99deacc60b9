/*
 * Supplies the start popup's content and its own click event, while AdditionalGridEventInvitation
 * does the rest.
 */
namespace Lumora.Events;

/// <summary>Tells the player that the event has begun.</summary>
public sealed class AdditionalGridEventStartPopup : AdditionalGridEventInvitation<BaseAdditionalGridEventStartPopupContent>
{
    /// <summary>
    /// Static, so listeners can subscribe without holding an instance of the popup.
    /// </summary>
    public static event Action? PlayButtonClicked;

    protected override Task<BaseAdditionalGridEventStartPopupContent> Load() => AdditionalGridEventDataManager.CurrentContent!.GetStartPopupContent(Transform);
    protected override void RaisePlayButtonClicked() => PlayButtonClicked.Raise();
}

public class BaseAdditionalGridEventStartPopupContent : AdditionalGridEventInvitationContent;
