/*
 * Puts the additional grid event's button at home: the look comes from the current event content,
 * is bound to the time left, and a click opens the info popup.
 */
namespace Lumora.Events;

public sealed class AdditionalGridEventButton : EventContentButton<BaseAdditionalGridEventBadgeContent>
{
    protected override bool IsRunning => AdditionalGridEventDataManager.IsEventRunning;

    protected override Task<BaseAdditionalGridEventBadgeContent> GetBadgeContent(Transform parent) => AdditionalGridEventDataManager.CurrentContent!.GetBadgeContent(parent);
    protected override void Bind(BaseAdditionalGridEventBadgeContent content) => content.SetData(AdditionalGridEventDataManager.TimeLeft);
    protected override void OnClicked() => BasePopup.Open<AdditionalGridEventInfoPopup>(new ViewParam());
}
