using Lumora.Data;
using Lumora.Heroine;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;
using static Lumora.Scenes.TrialOffers;

namespace Lumora.Tests;

public class OfferScreenTests : PlayedGameTest
{
    private static string Buttons => string.Join(' ', MainTopBar.OffersList.Buttons.Where(b => b.Object.Active).Select(b => b.Product?.OfferId));
    private static bool WearsTheLook => Offer("ZudosMakeover").SkinSlots is [var look] && SkinManager.GetId(look.Category, look.Id) is var id
        && SkinDataManager.IsSkinPurchased(look.Category, id) && SkinDataManager.IsSkinSelected(look.Category, id);

    [Test]
    public void TheWelcomeOfferGetsItsButtonShowsItselfOnceAndItsLookIsWornAtOnce() => Run.Play(async () =>
    {
        await Home(FeatureNames.DailyWelcomeOffer);
        Assert.That((Buttons, Shown == null, Player.Find("23h 59m") != null), Is.EqualTo(("ZudosMakeover", true, true)));
        await GoToBoard();
        await GoHome();
        await AwaitPopup();
        await Back();
        await GoToBoard();
        await GoHome();
        await Pass(0);
        Assert.That(Shown, Is.Null);

        var (card, gems) = (await OpenByButton(), PlayerDataManager.Gems);
        Assert.That(card.AllBelow<SpecialOfferRewardsPanel>().OrderByDescending(row => row.Position.Y).Select(row => row.Layout.Elements.Count), Is.EqualTo([1, 3]));
        await Player.Tap(Player.PlaceOf(card.PurchaseButton.Object));
        await TrialStore.Buy(Player);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That((WearsTheLook, PlayerDataManager.Gems - gems), Is.EqualTo((true, 180)));
        await Wait.Seconds(4, Game.Running);
        Assert.That((Buttons, Shown == null, PurchaseDataManager.SpecialsOffersPurchasedCount), Is.EqualTo(("", true, 1)));
    }, limit: 120);

    [Test]
    public void AnUndeliveredOfferCountsAndBringsItsLookAtTheNextStart()
    {
        Run.Play(async () =>
        {
            await Home(FeatureNames.DailyWelcomeOffer);
            DebugVariables.NextPurchase = PurchaseTrouble.Undelivered;
            await Player.Buy(await OpenByButton());
            Assert.That((WearsTheLook, Live), Is.EqualTo((false, "ZudosMakeover")));
        });
        Restart();
        Run.Play(static () => Reach<MainPage>());
        Assert.That((WearsTheLook, Live), Is.EqualTo((true, "")));
    }

    [Test]
    public void TheEnergyOfferFollowsEveryOtherEnergyPopupUntilItIsBoughtOut() => Run.Play(async () =>
    {
        await Home(FeatureNames.OutOfJuiceOffer);
        await GoToBoard();
        Assert.That(Live, Is.Empty);
        Assert.That(await CloseEnergyPopup(3), Is.EqualTo("DerasTeaBreak - DerasTeaBreak"));
        await Pass(6);
        Assert.That((Buttons, await CloseEnergyPopup(2)), Is.EqualTo(("", "- DerasTeaBreak")));
        await Pass(42);
        Assert.That(await CloseEnergyPopup(3), Is.EqualTo("- DerasSecondCup -"));
        await Player.Buy(await OpenByButton());
        Assert.That(await CloseEnergyPopup(2), Is.EqualTo("- -"));
    }, limit: 120);

    [TestCase(1)]
    [TestCase(3)]
    public void AnOfferThatRunsOutBehindItsPopupIsSoldUntilThatCloses(int purchases) => Run.Play(async () =>
    {
        await Home(FeatureNames.DailyWelcomeOffer, FeatureNames.LastChancePopUp);
        await Pass(24);
        await Pass(24);
        await Wait.Until(static () => Buttons == "BradsGemTree", Game.Running);
        var card = await OpenByButton();
        await Pass(25);
        await Back();
        await Player.Tap("Container/No");
        await TrialShop.Settle();
        for (var i = 1; i <= purchases; i++)
        {
            Assert.That(card.AllBelow<Text>().Select(text => text.Value), Is.SupersetOf(["Last chance!", $"Purchase {i} of 3", "$1.99"]));
            await Player.Buy(card);
        }
        if (purchases < 3)
        {
            await Back();
            await Player.Tap("Container/Yes");
        }
        await Pass(0);
        Assert.That((Shown == null, Live, Buttons), Is.EqualTo((true, "", "")));
        await Pass(24);
        Assert.That(Live, Is.EqualTo("JeanPaulsTrick"));
    }, limit: 120);

    [Test]
    public void APackThatHasRunOutAsksOnlyIfItsSwitchIsOnAndIsStillSold([Values] bool asks) => Run.Play(async () =>
    {
        await Home(FeatureNames.StarterPack_1, FeatureNames.LastChancePopUp);
        ConstantsConfig.Instance.FromJson($"{{ '_enableLastChanceInStarterPacks': {(asks ? "true" : "false")} }}");
        var card = await OpenByButton();
        await Pass(25);
        await Back();
        Assert.That((BaseMessageBox.Top is SpecialOfferLastChanceMessageBox, Shown != null), Is.EqualTo((asks, asks)));
        if (!asks)
            return;
        await Player.Tap("Container/No");
        await TrialShop.Settle();
        await Player.Buy(card);
        Assert.That((PlayerDataManager.Gems, Shown == null, Live), Is.EqualTo((Offer("BiscuitsStash").CurrencySlots.Single(slot => slot.Currency == Currency.Gems).Amount, true, "")));
    });

    [Test]
    public void AnOfferOutlastsAClockSetBackAndOnceBoughtDoesNotReturnWithIt() => Run.Play(async () =>
    {
        await Home(FeatureNames.DailyWelcomeOffer);
        await Pass(-100);
        Assert.That(Buttons, Is.EqualTo("ZudosMakeover"));
        await Pass(110);
        await Player.Buy(await OpenByButton());
        await Pass(-100);
        Assert.That((Live, PlayerDataManager.Gems), Is.EqualTo(("", 180)));
        await Pass(124);
        Assert.That(Live, Is.EqualTo("JeanPaulsTrick"));
    });

    [Test]
    public void WithoutItsCoverTheEnergyOfferIsLiveButDoesNotShowItself() => Run.Play(async () =>
    {
        await Home(FeatureNames.OutOfJuiceOffer);
        await GoToBoard();
        NotedSource.Install(SourceTrouble.Offline);
        BasePopup.Open<MoreEnergyPopup>();
        await Pass(0);
        await Back();
        await Pass(0);
        Assert.That((Live, BasePopup.IsStackEmpty), Is.EqualTo(("DerasTeaBreak", true)));
    });

    [Test]
    public void ASwipeTurnsThePageAndOnlyATapOpensOrBuys() => Run.Play(async () =>
    {
        await Home(FeatureNames.StarterPack_1, FeatureNames.StarterPack_2);
        var unit = new Vector2(Screen.Width / 16f, 0);
        var place = Player.PlaceOf(MainTopBar.OffersList.Buttons.First().Object);
        var second = MainTopBar.OffersList.Buttons.Last().Product;
        await Player.Drag(0.2, place, place - 0.36f * unit);
        await Pass(0);
        Assert.That(Shown, Is.Null);
        await Player.Drag(0.3, place, place - 2 * unit);
        await Pass(0);
        await Player.Drag(0.2, place, place - 0.28f * unit);
        var popup = await AwaitPopup();
        Assert.That((popup.Cards.Count(), popup.CurrentCard!.Product), Is.EqualTo((2, second)));

        place = Player.PlaceOf(popup.CurrentCard.PurchaseButton.Object);
        await Player.Drag(0.5, place, place + 7.5f * unit);
        await Pass(0);
        Assert.That((TrialStore.Dialog == null, popup.CurrentCard.Product != second), Is.EqualTo((true, true)));
        await Player.Buy(popup.CurrentCard);
        Assert.That((popup.Cards.Single().Product, Buttons), Is.EqualTo((second, second!.OfferId)));
    });

    [Test]
    public void AfterAPurchaseTheNextOfferIsSoldOnlyOnceItStands() => Run.Play(async () =>
    {
        await Home(FeatureNames.StarterPack_1, FeatureNames.StarterPack_2);
        var price = Player.PlaceOf((await OpenByButton()).PurchaseButton.Object);
        await Player.Tap(price);
        await TrialStore.Buy(Player);
        await Wait.Until(static () => Shown!.Cards.Count() == 1, Game.Running);
        for (var i = 0; i < 3; i++)
            await Player.Tap(price);
        Assert.That(TrialStore.Dialog == null);
        await TrialShop.Settle();
        await Player.Tap(price);
        Assert.That(TrialStore.Dialog != null);
    });

    [Test]
    public void TheLastOfferLeavesWithItsPopupAndIsNotSoldAgain() => Run.Play(async () =>
    {
        await Home(FeatureNames.StarterPack_1);
        var card = await OpenByButton();
        var price = Player.PlaceOf(card.PurchaseButton.Object);
        await Player.Tap(price);
        await TrialStore.Buy(Player);
        await Wait.Until(static () => Shown!.ViewState == ViewState.Closing, Game.Running);
        Assert.That(Shown!.CurrentCard, Is.EqualTo(card));
        await Player.Tap(price);
        await TrialShop.Settle();
        Assert.That((Shown == null, TrialStore.Dialog == null), Is.EqualTo((true, true)));
    });

    [Test]
    public void AnEventsOfferShowsItselfOnceOnItsBoardKeepsToItAndOutlivesAReload() => Run.Play(async () =>
    {
        await Home(FeatureNames.StarterPack_1);
        StartPicnic();
        while (!await OfferManager.IsDownloaded(Offer("BaronsPicnic"), download: true))
            await Pass(0);
        TransitionManager.OpenPage<EventMergePage>();
        Assert.That((await AwaitPopup()).CurrentCard!.Product.OfferId, Is.EqualTo("BaronsPicnic"));
        await Popup.CloseAllAsync();
        SpecialOffersManager.Reload();
        await GoHome();
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        await Pass(0);
        Assert.That(Shown, Is.Null);
        StarterPackManager.Reload();
        MainTopBar.OffersList.DoShow().Forget();
        await Pass(0);
        Assert.That((Live, Buttons), Is.EqualTo(("BiscuitsStash BaronsPicnic", "BaronsPicnic")));
        Assert.That(await CloseEnergyPopup(2), Is.EqualTo("BaronsPicnic -"));
        await OpenByButton();
        Assert.That(Shown!.Cards.Select(card => card.Product.OfferId), Is.EqualTo(["BaronsPicnic"]));
    });

    [TestCase(SourceTrouble.Offline)]
    [TestCase(SourceTrouble.Failing)]
    [TestCase(SourceTrouble.Stalled)]
    public void WithoutItsPicturesAnOfferHasNoButtonAndNoCoverAndLaterJustOne(SourceTrouble trouble) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var source = NotedSource.Install(trouble);
        Unlock(FeatureNames.StarterPack_1);
        PopupManager.Open<SpecialOfferPopup>(new SpecialOfferPopup.Param { Products = [Offer("BiscuitsStash")] }, closeLast: false);
        await AwaitPopup();
        await Wait.Seconds(10, Game.Running);
        Assert.That((Buttons, Scene.FindFirst<SpecialOfferCoverObject>() == null), Is.EqualTo(("", true)));
        await Back();

        var list = MainTopBar.OffersList;
        list.DoShow().Forget();
        list.DoHide().Forget();
        source.Trouble = SourceTrouble.None;
        list.DoShow().Forget();
        list.DoShow().Forget();
        await Wait.Until(static () => Buttons != "", Game.Running);
        await Pass(0);
        Assert.That(Buttons, Is.EqualTo("BiscuitsStash"));
        Assert.That((await OpenByButton()).AllBelow<SpecialOfferCoverObject>(), Has.Count.EqualTo(1));
    }, limit: 200);

    [Test]
    public void ARemoteTextReplacesTheButtonsRefusesAPackWithoutTimesAndUnknownCoversAreTheDefault() => Run.Play(async () =>
    {
        await Home(FeatureNames.StarterPack_1);
        ExpectedErrors.Add("Frozen has neither");
        PurchaseConfig.Instance.FromJson("""
            { "_products": [
              { "$type": "StarterPackProduct", "_id": "a", "OfferId": "Frozen", "TriggerId": "StarterPack_1", "IsEnabled": true, "PurchaseDepth": 1 },
              { "$type": "StarterPackProduct", "_id": "b", "OfferId": "Plain", "CoverId": "None", "TriggerId": "StarterPack_1", "IsEnabled": true, "PurchaseDepth": 1, "Duration": 1 }
            ] }
            """);
        PurchaseManager.Init();
        StarterPackManager.Reload();
        await Pass(0);
        Assert.That((Live, Buttons, await OfferManager.IsDownloaded(Offer("Plain"), download: true)), Is.EqualTo(("Plain", "Plain", false)));
        var card = await OpenByButton();
        Assert.That(card.GetBelow<SpecialOfferCoverObject>()!.GetBelow<Image>()!.Sprite, Is.SameAs(Resources.Load<Sprite>("Shop/Offers/cover")));
        Assert.That(Player.Find("Discount"), Is.Null);
    });

    [TestCase(720, "beside the board")]
    [TestCase(960, "in front of the neighbours")]
    [TestCase(1200, "above their heads")]
    public void OverTheBoardAnOfferCoversNobodyWhereThereIsRoom(int height, string place) => Run.Play(async () =>
    {
        var (offers, orders) = await HangOverTheBoard(height);
        await TrialShop.Settle();
        var touch = offers.Object.AllBelow<BoxCollider2D>().First(static collider => collider.Enabled).Bounds;
        var neighbours = orders.TaskList.TaskListElements.Select(static card => card.GetBelow<SkeletonAnimation>()!.Transform.Position).ToList();
        var board = GameService.MainGameContainer.GameController!.Grid.ListView.BoxCollider!.Bounds;
        var seen = touch.Min.X > board.Max.X && touch.Max.Y < neighbours[0].Y ? "beside the board"
            : neighbours.All(neighbour => touch.Min.Y > neighbour.Y + 4) ? "above their heads"
            : neighbours.All(neighbour => offers.Position.Z < neighbour.Z) ? "in front of the neighbours"
            : "behind somebody";
        Assert.That(seen, Is.EqualTo(place));
        Assert.That(touch.Max.X, Is.LessThanOrEqualTo(8.1f));
        await Player.Tap(Player.PlaceOf(MainTopBar.OffersList.Buttons.First().Object));
        await AwaitPopup();
    }, limit: 100);

    private async Task<(Transform Offers, TasksMechanics Orders)> HangOverTheBoard(int height)
    {
        Player.Resize(540, height);
        await Home(FeatureNames.StarterPack_1);
        foreach (var targets in new[] { "c6", "p4", "c5", "p5", "c4" })
            TrialOrders.Add(targets);
        await GoToBoard();
        await Wait.Until(static () => MainTopBar.OffersList.Buttons.Any(), Game.Running);
        return (MainTopBar.OffersList.Transform, GameService.MainGameContainer.GameController!.Orders);
    }

    private static async Task Home(params string[] features)
    {
        await Reach<MainPage>();
        await TrialShop.Settle();
        Unlock(features);
        await Wait.Until(static () => MainTopBar.OffersList.Buttons.Count() == OfferManager.Count, Game.Running);
        await Pass(0);
    }

    private static Task Back()
    {
        Player.Press(Key.Escape);
        return TrialShop.Settle();
    }

    private async Task<SpecialOfferView> OpenByButton()
    {
        await TrialShop.Settle();
        await Player.Tap(Player.PlaceOf(MainTopBar.OffersList.Buttons.First().Object));
        return (await AwaitPopup()).CurrentCard!;
    }

    /// <summary>Closes the energy popup so many times, and returns the offer that showed itself after each.</summary>
    private static async Task<string> CloseEnergyPopup(int times)
    {
        List<string> seen = [];
        for (var i = 0; i < times; i++)
        {
            BasePopup.Open<MoreEnergyPopup>();
            await Pass(0);
            await Wait.Until(static () => MainTopBar.OffersList.Buttons.Count() == OfferManager.AvailableOffers.Count(offer => offer.IsForCurrentBoard), Game.Running);
            await Back();
            await TrialShop.Settle();
            seen.Add(Shown?.CurrentCard?.Product.OfferId ?? "-");
            await Popup.CloseAllAsync();
        }
        return string.Join(' ', seen);
    }
}
