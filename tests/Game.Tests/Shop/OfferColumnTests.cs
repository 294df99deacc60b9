using Lumora.Data;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class OfferColumnTests : PlayedGameTest
{
    private static SpecialOffersPanel Column => BasePage.GetPage<MainPage>()!.OffersPanel;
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

    [Test]
    public void FiveButtonsFitBetweenRoomsBarAndMenuOnALowScreen() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await StartAll();
        var layout = Column.AllBelow<VerticalLayout>().Single();
        for (var i = 0; i < 2; i++)
            layout.Add((await AddressableRecycler.Get<PiggyBankButton>(nameof(PiggyBankButton)))!);
        Player.Resize(540, 720);
        await TrialShop.Settle();
        var (rooms, menu) = (BasePage.GetPage<MainPage>()!.Navigation.Position.Y - 1.2f, (await Player.See("MenuBack")).Get<Renderer>()!.Bounds.Max.Y);
        Assert.That(Column.Buttons.SelectMany(static button => new[] { button.Collider!.Bounds.Min.Y, button.Collider.Bounds.Max.Y }), Is.All.InRange(menu, rooms));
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

    private static Task StartAll()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        TrialGifts.FillBank(120);
        TrialGifts.StartMarathon();
        return TrialShop.Settle();
    }

    private Task Tap<T>() where T : OfferButton => Player.TapAndWait(Column.Buttons.OfType<T>().Single());
}
