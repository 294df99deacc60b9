/*
 * Ties an offer to the event board through static page, popup and event notifications. The first
 * event page that starts to open fires the trigger, unless it has a record. After
 * OnAvailableProduct, each completed opening of that page tries to show the offer, until one
 * attempt succeeds or the offer is bought out. Dispose has to run, or the static events keep
 * calling this object.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Shop;

/// <summary>Fires when the board of an event first opens. Each new offer shows itself there once, and then after every other energy popup.</summary>
public sealed class AdditionalGridEventSpecialOfferTrigger(ISpecialOfferDataManager dataManager) : BaseSpecialOfferTrigger(dataManager, FeatureName)
{
    public const string FeatureName = FeatureNames.ThematicEventField;

    public override ShopTriggerType TriggerType => ShopTriggerType.SecondField;

    public override void OnAvailableProduct(SpecialOfferProduct product)
    {
        base.OnAvailableProduct(product);
        // Removing first keeps a single subscription when products follow one another; otherwise
        // one page opening would show the offer twice.
        BasePage.OpenComplete -= OnPageOpened;
        BasePage.OpenComplete += OnPageOpened;
    }

    public override void OnProductPurchased() => BasePage.OpenComplete -= OnPageOpened;

    public override void Dispose()
    {
        base.Dispose();
        BasePage.OpenStart -= OnPageOpenStart;
        BasePage.OpenComplete -= OnPageOpened;
        BasePopup.CloseComplete -= OnPopupClosed;
        AdditionalGridEventDataManager.EventFinished -= OnEventFinished;
    }

    protected override void Start()
    {
        BasePage.OpenStart += OnPageOpenStart;
        BasePopup.CloseComplete += OnPopupClosed;
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
    }

    // After the event its offer's shells have no use any more.
    private void OnEventFinished(bool _)
    {
        if (IsTriggered || HasRecord)
            OnElapsed();
    }

    private void OnPageOpenStart(BasePage page)
    {
        if (page is not EventMergePage)
            return;
        // One event page is enough: if a record exists, nothing fires, and later pages would not
        // change that.
        BasePage.OpenStart -= OnPageOpenStart;
        FireIfFirstTime();
    }

    private async void OnPageOpened(BasePage page)
    {
        // While the cover is still missing, TryShow returns false and the subscription stays, so
        // the next opening tries again.
        if (page is EventMergePage && IsTriggered && await TryShow(AvailableProduct!))
            BasePage.OpenComplete -= OnPageOpened;
    }

    private void OnPopupClosed(BasePopup popup)
    {
        // Popups closed on the main board, or without an offer for this board, do not advance the
        // every-other-time count.
        if (popup is MoreEnergyPopup && GameService.CurrentGameContainer.Id != GameService.MainContainerId
            && SpecialOffersManager.AvailableOffers.FirstOrDefault(static offer => offer.IsForCurrentBoard) is { } offer)
            ShowEveryOtherTime(offer);
    }
}
