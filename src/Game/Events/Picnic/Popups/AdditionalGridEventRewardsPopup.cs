/*
 * Connects the reward list, which the content draws, with the purchase of the ticket. The opener
 * hands over a PurchaseViewParam, whose Reason goes both into the offer report and into the
 * purchase itself. The other steps of opening and closing are passed on to the content.
 */
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>Lists all levels of the event with their rewards, and sells the ticket that adds a second reward to each.</summary>
public sealed class AdditionalGridEventRewardsPopup : EventPopup<BaseAdditionalGridEventRewardsPopupContent>
{
    public PurchaseViewParam ViewParam { get; private set; } = null!;
    /// <summary>The button that buys the ticket. Null when it is bought already or not on sale.</summary>
    public BaseButton? BuyButton => Content.BuyButton;

    protected override Task<BaseAdditionalGridEventRewardsPopupContent> Load() => AdditionalGridEventDataManager.CurrentContent!.GetRewardsPopupContent(Transform);
    protected override BaseUiAnimation GetAnimation(BaseAdditionalGridEventRewardsPopupContent content) => content.Animation;
    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => Content.OnBeforeOpenStartAsync();

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        // Must be set before the content opens, because the offer report and the buy handler read
        // Reason from it.
        ViewParam = viewParam.For<PurchaseViewParam>(this);
        base.OnOpenStart(viewParam);
    }

    protected override void OnContentOpenStart(ViewParam? viewParam)
    {
        Content.OnOpenStart();
        Content.BuyClick += OnBuyClicked;
        // Reported only when there is something to buy. A present button also implies that a
        // ticket exists, which is why Ticket is used without a null check.
        if (BuyButton is not null)
            Analytics.TrackIapOffer(AdditionalGridEventDataManager.Ticket!.Id, ViewParam.Reason);
    }

    /// <summary>
    /// Both animations run side by side, and the popup counts as shown when the slower one has
    /// ended.
    /// </summary>
    protected override Task DoShow() => Task.WhenAll(Content.DoShow(), base.DoShow());
    protected override Task DoHide() => Task.WhenAll(Content.DoHide(), base.DoHide());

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

    protected override void OnCloseComplete()
    {
        // The handler is kept until the close animation is over, then removed so that a later
        // opening does not buy twice per click.
        Content.BuyClick -= OnBuyClicked;
        Content.OnCloseComplete();
        base.OnCloseComplete();
    }

    private void OnBuyClicked() => AdditionalGridEventDataManager.BuyPremium(ViewParam.Reason).Forget();
}
