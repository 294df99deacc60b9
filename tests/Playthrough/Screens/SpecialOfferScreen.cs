/*
 * Unlocks the shop and three offers, pictures their buttons on the main and merge pages, then
 * opens the first offer and pictures the popup's cards one by one. In play the popup is simply
 * left.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>An offer for money that shows itself. The player looks at it and buys nothing.</summary>
public sealed class SpecialOfferScreen : KnownScreen<SpecialOfferPopup>
{
    public override async Task Show(Tour tour)
    {
        string[] features = [FeatureNames.InGameStore, FeatureNames.DailyWelcomeOffer, FeatureNames.StarterPack_1, FeatureNames.StarterPack_3];
        Array.ForEach(features, static feature => FeaturesUnlockDataManager.UnlockFeature(feature));
        // Counts the offers for the current board alone, as others are not expected to have a
        // button here.
        await SensiblePlayer.Await("The offers get no buttons", static () => MainTopBar.OffersList.Buttons.Count() == OfferManager.AvailableOffers.Count(static offer => offer.IsForCurrentBoard));
        await tour.Picture<MainPage>("offers");
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.PlayButton);
        await tour.Picture<MergePage>("offers");
        await tour.She.Follow(MainTopBar.OffersList.Buttons.First());

        var popup = BasePopup.Get<SpecialOfferPopup>()!;
        // The cards and the snapped list share their order, so index i brings card i into view,
        // and the picture bears that card's offer id.
        foreach (var (i, card) in popup.Cards.Index())
        {
            popup.AllBelow<HorizontalSnappedListView>()[0].CurrentIndex = i;
            await tour.Picture<SpecialOfferPopup>(card.Product.OfferId);
        }
    }

    public override IEnumerable<string> Disorder()
    {
        // An empty popup is as wrong as one with a card that can no longer be bought.
        var cards = BasePopup.Get<SpecialOfferPopup>()!.Cards.ToList();
        if (cards.Count == 0 || cards.Exists(static card => !card.Product.AvailableForPurchase))
            yield return "the offer popup is empty, or shows what is bought out";
    }

    protected override Task Play(SensiblePlayer she, SpecialOfferPopup view) => she.Leave(view);
}
