/*
 * Show starts a marathon for today, enters it from the main page and takes two gifts in a row.
 * Play does the same for the player one gift at a time, as long as IsWanted holds, and then
 * leaves. Both act on the first card, which Disorder checks against the saved progress.
 */
using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>The gift marathon. The player takes the gifts up to the first that costs money.</summary>
public sealed class MarathonScreen : KnownScreen<GiftMarathonPopup>
{
    public static bool IsWanted => GiftMarathonDataManager.InProgress && GiftMarathonDataManager.Config.GetGiftByNumber(GiftMarathonDataManager.CurrentGiftIndex) is GiftReward;

    /// <summary>
    /// Holds the count beside the index, so a purchase that raises only the count, as from (3, 0)
    /// to (3, 1), is noticed as well.
    /// </summary>
    private static (int, int) Place => (GiftMarathonDataManager.CurrentGiftIndex, GiftMarathonDataManager.CurrentGiftPurchasedCount);

    public override async Task Show(Tour tour)
    {
        // Starts the marathon at midnight of the current weekday, so the tour finds it running on
        // whatever day it is run.
        GiftMarathonDataManager.Config.FromJson($$"""{ "_dayOfWeek": "{{Clock.Now.DayOfWeek}}", "_startTime": "00:00" }""");
        GiftMarathonDataManager.OnTutorialPopupOpened();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.GiftMarathon);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        await tour.Picture<MainPage>("column");
        var home = BasePage.GetPage<MainPage>()!;
        await tour.She.Follow(home.OffersPanel.Buttons.OfType<GiftMarathonButton>().Single());
        await tour.Picture<GiftMarathonPopup>();
        var cards = BasePopup.Get<GiftMarathonPopup>()!.Cards;
        foreach (var (state, rest) in new[] { ("taking", 0.5), ("again", 2.5) })
        {
            // The first card is read again at each check, and must be active before it can be
            // tapped for the second time.
            await SensiblePlayer.Await("The next gift stays locked", () => cards[0].IsActivated);
            await tour.She.Tap(cards[0].PurchaseButton);
            await tour.Picture<GiftMarathonPopup>(state, rest);
        }
    }

    public override IEnumerable<string> Disorder()
    {
        // Exactly three cards must be there, with only the first one active and its number equal
        // to the current index.
        if (BasePopup.Get<GiftMarathonPopup>()!.Cards is not [{ IsActivated: true } first, { IsActivated: false }, { IsActivated: false }] || first.Gift.Number != GiftMarathonDataManager.CurrentGiftIndex)
            yield return "the cards differ from the chain";
    }

    protected override Task Play(SensiblePlayer she, GiftMarathonPopup view)
    {
        // An empty list or a locked first card fails the pattern, and the player waits a moment
        // and looks again.
        if (SensiblePlayer.IsHeldUp || view.Cards is not [{ IsActivated: true } card, ..])
            return Wait.RealSeconds(0.3, Game.Running);
        var before = Place;
        return IsWanted ? she.Do(Deeds.MarathonGift, $"{card.Gift.Number}", 1, () => she.Tap(card.PurchaseButton), () => Place != before) : she.Leave(view);
    }
}
