/*
 * Checks the columns of offer and event buttons on the main page, and the strip of offers that
 * hangs over the board. Tests start features through StartAll, TrialGifts or HomeColumnScene, move
 * between home and board so that the columns are built and cleared, and then compare what stands
 * there. Some look at the column's own list and others search the scene, because a button that the
 * list has lost can still be on the screen. The game runs in real steps, so waits stand between an
 * action and its check.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class OfferColumnTests : PlayedGameTest
{
    private static SpecialOffersPanel Column => BasePage.GetPage<MainPage>()!.OffersPanel;
    private static EventsPanel Events => BasePage.GetPage<MainPage>()!.EventsPanel;
    /// <summary>
    /// Cuts the six letters of "Button" off each type name, so PiggyBankButton becomes PiggyBank,
    /// and sorts the names so that the order in the column doesn't matter.
    /// </summary>
    private static string Buttons => string.Join(' ', Column.Buttons.Select(static button => button.GetType().Name[..^6]).Order());

    [Test]
    public void ButtonsComeAndGoWithTheirFeaturesAndStandOnce() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Assert.That(Buttons, Is.Empty);
        await StartAll();
        // NoAds is missing although StartAll has unlocked it: it joins only when home opens again,
        // as the loop shows.
        Assert.That(Buttons, Is.EqualTo("GiftMarathon PiggyBank"), "a new offer comes with the next opening");
        // Ten rounds, so that a button left behind or added twice on any change of page would add
        // up and show.
        for (var i = 0; i < 10; i++)
        {
            await GoToBoard();
            Assert.That(Buttons, Is.Empty);
            await GoHome();
            await Wait.Seconds(0.3, Game.Running);
            Assert.That(Buttons, Is.EqualTo("GiftMarathon NoAds PiggyBank"));
        }
        await Player.See("120/220");
        // Counts the objects below the column, not its list, and so finds copies the list doesn't
        // know.
        Assert.That(Column.AllBelow<OfferButton>(), Has.Count.EqualTo(3));

        await Tap<PiggyBankButton>();
        await Player.Tap("Buy");
        await TrialStore.Buy(Player);
        await Player.See("0/100");
        await TrialShop.Settle();
        await Tap<NoAdsButton>();
        Assert.That(BaseMessageBox.Top, Is.TypeOf<NoAdsMessageBox>());
        // Bought directly, not through the box, so the box is still open afterwards and has to be
        // closed before the next tap.
        PurchaseManager.Purchase(NoAdsManager.Product!, new()).Forget();
        await TrialStore.Buy(Player);
        BaseMessageBox.CloseAll(null);
        await TrialShop.Settle();
        await Tap<GiftMarathonButton>();
        Assert.That(BasePopup.Top, Is.TypeOf<GiftMarathonPopup>());
        // Moves the clock by exactly the time left, so the marathon ends while home is open and
        // its button must go without a reopening.
        Clock.SetUtcNow(Clock.UtcNow + GiftMarathonDataManager.TimeLeft);
        await Wait.Seconds(2, Game.Running);
        Assert.That(Buttons, Is.EqualTo("PiggyBank"));
    }, limit: 120);

    [Test]
    public void AButtonThatComesTwiceOrTooLateGoesBack() => Run.Play(async () =>
    {
        await GoToBoard();
        await StartAll();
        // Two openings and a closing follow without a wait between them, so buttons still on their
        // way arrive when the column is already closed.
        Column.Initialization();
        Column.Initialization();
        Column.DeInitialization();
        await Wait.Seconds(0.5, Game.Running);
        // Searches the whole scene for strays. The piggy bank is left out because the strip over
        // the board can hold one of its own.
        Assert.That(Scene.FindAll<OfferButton>().Where(static button => button is not PiggyBankButton), Is.Empty);
        await GoHome();
        await TrialShop.Settle();
        Assert.That(Scene.FindAll<OfferButton>(), Has.Count.EqualTo(3));
    });

    /// <summary>
    /// Settings is open when the marathon starts. Its explanation must take the screen without a
    /// change of page, and closing it must bring Settings back.
    /// </summary>
    [Test]
    public void AMarathonThatStartsAtHomeTellsSoAtOnceAndGivesTheScreenBack() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await Player.Tap("Settings");
        await TrialGifts.Opened<SettingsPopup>();
        TrialGifts.StartMarathon(isExplained: false);
        await TrialGifts.Opened<GiftMarathonTutorPopup>();
        BasePopup.CloseLast();
        await TrialGifts.Opened<SettingsPopup>();
    });

    [TestCase(720, 1280)]
    [TestCase(720, 1600)]
    [TestCase(540, 720)]
    public void AllThatRunStandsBesideTheHeroineAndApart(int width, int height) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Player.Resize(width, height);
        await HomeColumnScene.StartAll();
        await Reopen();
        Assert.That((Column.Buttons.Count, Events.Buttons.Count), Is.EqualTo((5, 5)));
        var home = BasePage.GetPage<MainPage>()!;
        // The ten column buttons come first and the play and decor buttons last; the loop below
        // relies on this order.
        Bounds[] places = [.. Column.Buttons.Concat(Events.Buttons).Append(home.PlayButton).Append(home.DecorButton).Select(static thing => thing.Collider!.Bounds)];
        // Only the ten column buttons are measured, but each is compared with everything after it,
        // so overlaps with the play and decor buttons are found too.
        foreach (var (index, place) in places.Take(10).Index())
        {
            Assert.That(place.Size.X, Is.GreaterThan(1.5f));
            // Measures the edge nearest the middle: a button 2 wide centred at -6 reaches to 5
            // from the middle and passes, one centred at -4.5 reaches to 3.5 and fails.
            Assert.That(Math.Abs(place.Center.X) - place.Size.X / 2, Is.GreaterThan(4), "Nola stands in the middle");
            Assert.That(place.Max.Y, Is.LessThan(home.Navigation.Position.Y));
            // Two places overlap only if they do so on both axes; edges that merely touch are
            // allowed.
            Assert.That(places.Skip(index + 1).Where(other => place.Min.X < other.Max.X && other.Min.X < place.Max.X && place.Min.Y < other.Max.Y && other.Min.Y < place.Max.Y), Is.Empty);
        }
    }, limit: 120);

    [Test]
    public void EachEventOpensFromItsButton() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await HomeColumnScene.StartAll();
        await Reopen();
        foreach (var (button, popup) in new[]
        {
            (typeof(MergeCatchEventButton), typeof(MergeCatchEventTrophyRoadPopup)), (typeof(SpawnThrowEventButton), typeof(SpawnThrowEventPopup)),
            (typeof(CurrencyFarmingEventButton), typeof(CurrencyFarmingEventInfoPopup)), (typeof(ChampionsCupEventButton), typeof(ChampionsCupEventLeaderboardPopup)),
            (typeof(AdditionalGridEventButton), typeof(AdditionalGridEventInfoPopup)), (typeof(MergeChallengeButton), typeof(MergeChallengeProgressPopup)),
        })
        {
            // Both columns are searched, so the test doesn't fix which one holds a button, but
            // Single demands that it stands exactly once.
            await Player.TapAndWait(Events.Buttons.Concat(Column.Buttons).Single(thing => thing.GetType() == button));
            Assert.That(BasePopup.Top, Is.TypeOf(popup));
            await Popup.CloseAllAsync();
            await TrialShop.Settle();
        }
    }, limit: 120);

    /// <summary>
    /// The first order starts a slide to the bank, and leaving the board after 0, 0.45 or 1.5 s
    /// catches it at different stages. The next visit must begin with a clean strip.
    /// </summary>
    [TestCase(0)]
    [TestCase(0.45)]
    [TestCase(1.5)]
    public void OverTheBoardTheStripSlidesToTheBankAndBackAlsoAfterASlideWasCutOff(double cutAfter) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        TrialGifts.FillBank(7);
        await GoToBoard();
        TrialGifts.CompleteOrder();
        await Wait.Seconds(cutAfter, Game.Running);
        TransitionManager.OpenPage<MainPage>();
        await Reach<MainPage>();
        await GoToBoard();
        var strip = MainTopBar.OffersList;
        FeaturesUnlockDataManager.UnlockFeature("StarterPack_1");
        await Wait.Until(() => strip.Buttons.Any(), Game.Running);
        await Popup.CloseAllAsync();
        Assert.That(strip.AllBelow<PiggyBankButton>(), Is.Empty);

        // The bank held 7 and the first order made it 8. These two orders raise it to 10, so the
        // display is seen at 8 first and then at 10, with a single bank button in place.
        TrialGifts.CompleteOrder();
        TrialGifts.CompleteOrder();
        await Player.See("8/100");
        await Player.See("10/100");
        Assert.That(strip.AllBelow<PiggyBankButton>().Single().Position.X, Is.EqualTo(strip.Transform.Position.X).Within(0.01));
        await Wait.Seconds(2, Game.Running);
        Assert.That(strip.AllBelow<PiggyBankButton>(), Is.Empty);
        var offer = strip.Buttons.Single();
        // After the slide back the offer must be active, fully opaque and at its old place; a
        // slide cut off badly would leave one of these wrong.
        Assert.That((offer.Object.Active, offer.Transform.Opacity, offer.Position.X), Is.EqualTo((true, 1f, strip.Transform.Position.X)).Within(0.01));
    });

    /// <summary>
    /// New offers join when home opens, hence the way over the board. Popups are closed before it
    /// so they don't block the way, and after it because the opening may bring new ones.
    /// </summary>
    private async Task Reopen()
    {
        await Popup.CloseAllAsync();
        await GoToBoard();
        await GoHome();
        await Wait.Seconds(1, Game.Running);
        await Popup.CloseAllAsync();
        await TrialShop.Settle();
    }

    /// <summary>
    /// The amount of 120 is what the test of the features later reads as 120/220.
    /// </summary>
    private static Task StartAll()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        TrialGifts.FillBank(120);
        TrialGifts.StartMarathon();
        return TrialShop.Settle();
    }

    /// <summary>
    /// Single makes the tap fail if the button is absent or stands twice.
    /// </summary>
    private Task Tap<T>() where T : OfferButton => Player.TapAndWait(Column.Buttons.OfType<T>().Single());
}
