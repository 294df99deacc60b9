using Lumora.Data;
using Lumora.Events;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class OfferColumnTests : PlayedGameTest
{
    private static SpecialOffersPanel Column => BasePage.GetPage<MainPage>()!.OffersPanel;
    private static HomeColumn Home => BasePage.GetPage<MainPage>()!.Column;
    private static string Buttons => string.Join(' ', Column.Buttons.Select(static button => button.GetType().Name[..^6]).Order());

    [Test]
    public void ButtonsComeAndGoWithTheirFeaturesAndStandOnce() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Assert.That(Buttons, Is.Empty);
        await StartAll();
        Assert.That(Buttons, Is.EqualTo("GiftMarathon NoAds PiggyBank"));
        for (var i = 0; i < 10; i++)
        {
            await GoToBoard();
            Assert.That(Buttons, Is.Empty);
            await GoHome();
            await Wait.Seconds(0.3, Game.Running);
            Assert.That(Buttons, Is.EqualTo("GiftMarathon NoAds PiggyBank"));
        }
        await Player.See("120/220");
        Assert.That(Column.AllBelow<OfferButton>(), Has.Count.EqualTo(3));

        await Tap<PiggyBankButton>();
        await Player.Tap("Buy");
        await TrialStore.Buy(Player);
        await Player.See("0/100");
        await TrialShop.Settle();
        await Tap<NoAdsButton>();
        Assert.That(BaseMessageBox.Top, Is.TypeOf<NoAdsMessageBox>());
        PurchaseManager.Purchase(NoAdsManager.Product!, new()).Forget();
        await TrialStore.Buy(Player);
        BaseMessageBox.CloseAll(null);
        await TrialShop.Settle();
        await Tap<GiftMarathonButton>();
        Assert.That(BasePopup.Top, Is.TypeOf<GiftMarathonPopup>());
        Clock.SetUtcNow(Clock.UtcNow + GiftMarathonDataManager.TimeLeft);
        await Wait.Seconds(2, Game.Running);
        Assert.That(Buttons, Is.EqualTo("PiggyBank"));
    }, limit: 120);

    [Test]
    public void AButtonThatComesTwiceOrTooLateGoesBack() => Run.Play(async () =>
    {
        await GoToBoard();
        await StartAll();
        Column.Initialization();
        Column.Initialization();
        Column.DeInitialization();
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(Scene.FindAll<OfferButton>().Where(static button => button is not PiggyBankButton), Is.Empty);
        await GoHome();
        await TrialShop.Settle();
        Assert.That(Scene.FindAll<OfferButton>(), Has.Count.EqualTo(3));
    });

    [TestCase("[]")]
    [TestCase("""["gems_cup"]""")]
    public void AFeatureWithoutItsProductIsLeftOut(string ids) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        GiftMarathonDataManager.Config.FromJson($$"""{ "_giftProductIds": {{ids}} }""");
        await StartAll();
        Assert.That(Buttons, Is.EqualTo("NoAds PiggyBank"));
    });

    [Test]
    public void AMarathonThatStartsAtHomeWaitsForTheOpenPopup() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await Player.Tap("Settings");
        await TrialGifts.Opened<SettingsPopup>();
        TrialGifts.StartMarathon(isExplained: false);
        await TrialShop.Settle();
        Assert.That(BasePopup.Top, Is.TypeOf<SettingsPopup>());
        BasePopup.CloseLast();
        await TrialGifts.Opened<GiftMarathonTutorPopup>();
        Assert.That(BasePopup.Stack.Count, Is.Zero);
    });

    [TestCase(720, 1280)]
    [TestCase(540, 720)]
    public void AllThatRunCanBeTappedFoldedAndOpen(int width, int height) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Player.Resize(width, height);
        await HomeColumnScene.StartAll();
        await Reopen();
        Assert.That((Home.Lit, Home.Buttons.Count(Home.IsFolded)), Is.EqualTo((Home.Buttons.OfType<BattlePassButton>().Single(), 6)), "what she may lose is in the lamp");
        AssertApart();
        await Player.Tap("More");
        await Wait.Seconds(0.5, Game.Running);
        AssertApart();
        await Tap<PiggyBankButton>();
        Assert.That((BasePopup.Top, Home.IsOpen), Is.EqualTo((BasePopup.Get<PiggyBankPopup>(), false)), "a choice folds the column");

        void AssertApart()
        {
            var (top, menu) = (BasePage.GetPage<MainPage>()!.Navigation.Position.Y - 1.2f, Home.More.Collider!.Bounds.Min.Y);
            var places = Home.Buttons.Where(static button => button.Object.Active).Append<Element>(Home.More).Select(static button => button.Collider!.Bounds).ToArray();
            foreach (var (index, place) in places.Index())
            {
                Assert.That(place.Size.X, Is.GreaterThan(1.5f));
                Assert.That(place.Max.Y, Is.LessThan(top));
                Assert.That(places.Skip(index + 1).Where(other => Math.Abs(other.Center.X - place.Center.X) < 1 && Math.Abs(other.Center.Y - place.Center.Y) < 1.9f), Is.Empty);
            }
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
            (typeof(AdditionalGridEventButton), typeof(AdditionalGridEventInfoPopup)),
        })
        {
            var thing = Home.Buttons.Single(thing => thing.GetType() == button);
            if (Home.IsFolded(thing))
                await Player.TapAndWait(Home.More);
            await Player.TapAndWait(thing);
            Assert.That(BasePopup.Top, Is.TypeOf(popup));
            await Popup.CloseAllAsync();
            await TrialShop.Settle();
        }
    }, limit: 120);

    [Test]
    public void TheLampPassesToWhatEndsNextAndWhatBeginsJoinsAtTheEnd() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        MergeChallengeDataManager.Begin(checkPoints: 1, TimeSpan.FromHours(3));
        await Reopen();
        Assert.That(Home.Lit, Is.TypeOf<MergeChallengeButton>());
        await StartAll();
        Assert.That(Home.Lit, Is.TypeOf<MergeChallengeButton>());
        Assert.That(Home.BringToHand<NoAdsButton>()!.Position.Y, Is.LessThan(Home.Buttons.OfType<PiggyBankButton>().Single().Position.Y), "a lesson finds its button lowest");
        MergeChallengeDataManager.Finish();
        await Wait.Seconds(1, Game.Running);
        Assert.That(Home.Lit, Is.TypeOf<GiftMarathonButton>());
    });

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

        TrialGifts.CompleteOrder();
        TrialGifts.CompleteOrder();
        await Player.See("8/100");
        await Player.See("10/100");
        Assert.That(strip.AllBelow<PiggyBankButton>().Single().Position.X, Is.EqualTo(strip.Transform.Position.X).Within(0.01));
        await Wait.Seconds(2, Game.Running);
        Assert.That(strip.AllBelow<PiggyBankButton>(), Is.Empty);
        var offer = strip.Buttons.Single();
        Assert.That((offer.Object.Active, offer.Transform.Opacity, offer.Position.X), Is.EqualTo((true, 1f, strip.Transform.Position.X)).Within(0.01));
    });

    private async Task Reopen()
    {
        await Popup.CloseAllAsync();
        await GoToBoard();
        await GoHome();
        await Wait.Seconds(1, Game.Running);
        await Popup.CloseAllAsync();
        await TrialShop.Settle();
    }

    private static Task StartAll()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        TrialGifts.FillBank(120);
        TrialGifts.StartMarathon();
        return TrialShop.Settle();
    }

    private Task Tap<T>() where T : OfferButton => Player.TapAndWait(Column.Buttons.OfType<T>().Single());
}
