/*
 * Checks when timed offers appear on the main board, what they cost and what they pay. Tests
 * through OnBoard write a small configuration, go to the board, unlock the feature and then watch
 * DynamicOffersManager.CurrentOffer while game time passes. Tests through AtHome mostly skip the
 * timing: Calculate builds one offer from one entry and recalculates it, so that its amount, price
 * and weight can be compared. HeldOffer joins the manager's own list to keep a choice of offer
 * pending or make it fail. The configuration is shared static state, so each call of Configure
 * affects what later calls in the test see.
 */
using System.Reflection;
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests on the real board, with a pause of 4 s before offers that last 6 s.</summary>
public sealed class DynamicOffersTests : HomeTest
{
    /// <summary>
    /// Both go into the configuration, Pause as the global cooldown and Life as each entry's
    /// duration, so the waits in the tests follow when these change.
    /// </summary>
    private const double Pause = 4, Life = 6;

    private static BaseDynamicOffer? Live => DynamicOffersManager.CurrentOffer;
    private static GameContainer Main => GameService.MainGameContainer;
    /// <summary>
    /// Readable only while the main board has its controller and its notification handler. Null
    /// then means that no tile is shown.
    /// </summary>
    private static DynamicOfferNotificationView? Tile => Main.GameController!.Orders.NotificationViewsHandler!.DynamicOfferNotification;
    private static IEnumerable<string> Reported => PKBridgeManager.Instance.Native.Reports.InMemory.Select(static r => string.Join(' ', r.Arguments));
    private static string Bucks => Entry("Bucks", "70", 5);

    [Test]
    public void AnOfferIsBoughtOnceForGemsAndThenRests() => OnBoard([Entry("Bucks", "70", 6, rest: 10)], async () =>
    {
        TrialAds.SwitchOn();
        Own(20, Currency.Gems);
        await Pass(Pause - 0.3);
        Assert.That(Live, Is.Null);
        await OpenOffer();
        // Ads are switched on, yet 6 gems is over the _adUnlockLimit of 5 set in Configure. So
        // there is no video button, and Buy stands in the middle at x = 0.
        Assert.That((Player.Find("Container/Video"), Player.Find("Container/Buy")!.Transform.LocalPosition.X), Is.EqualTo(((SceneObject?)null, 0f)));
        // The place is taken once, before the first tap, so that the second tap lands on the same
        // spot even if the button is already going away.
        var place = Player.PlaceOf(Player.Find("Container/Buy")!);
        await Player.Tap(place);
        await Player.Tap(place);
        await Until(static () => BasePopup.IsStackEmpty);
        await Pass(1);
        // Two taps charge once: 20 - 6 = 14 gems, and 70 bucks rather than 140. The top bar must
        // show the same sum and be back on the page's layer.
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks, MainTopBar.BucksBar.Value, MainTopBar.BucksBar.Object.Layer), Is.EqualTo((14, 70, 70, LayerHelper.Page)));
        await Pass(Pause);
        // The common pause of 4 s is over, but the entry's own rest of 10 s still holds back the
        // only offer there is.
        Assert.That((Live, Tile), Is.EqualTo(((BaseDynamicOffer?)null, (DynamicOfferNotificationView?)null)));
        await Pass(Pause);
        Assert.That(Live, Is.Not.Null);
    });

    [Test]
    public void AVideoPaysOnlyWhenWatchedAndAlsoAfterTheOfferHasRunOut() => OnBoard([Entry("PowerUp", "Scissors;1;2", 5)], async () =>
    {
        // This entry costs 5 gems, just within the limit of 5, so here the popup does have a video
        // button.
        TrialAds.SwitchOn();
        await OpenOffer();
        await Player.Tap("Container/Video");
        await TrialAds.Leave(Player);
        await Player.See(Texts.Common.VideoNotAvailable);
        // 10 s outlast the offer's 6 s while its popup stays open. The offer and its tile are
        // gone, and the video that was left early has paid nothing.
        await Pass(Life + Pause);
        Assert.That((Live is null, Tile == null, Main.MergeRewardManager.HasRewards), Is.EqualTo((true, true, false)));

        // The open popup still honours its expired offer: a watched video gives two scissors, as
        // "Scissors;1;2" asks.
        await Player.Tap("Container/Video");
        await TrialAds.Watch(Player);
        await Until(static () => BasePopup.IsStackEmpty);
        Assert.That(Main.TaskRewardsDataManager.Rewards.Select(static gift => gift.TokenType), Is.EqualTo([TokenType.Scissors, TokenType.Scissors]));
        // The whole pause is still to come, although the offer ran out long before the popup
        // closed.
        Assert.That(await SecondsUntilOffer(), Is.EqualTo(Pause).Within(0.5));
    });

    [Test]
    public void TooFewGemsOpenTheShop() => OnBoard([Bucks], async () =>
    {
        TrialShop.Unlock();
        // One gem short of the price of 5. The shop opens, no gems or bucks change hands, and the
        // offer stays live.
        Own(4, Currency.Gems);
        await OpenOffer();
        await Player.Tap("Container/Buy");
        await Until(static () => BasePopup.Top is ShopPopup);
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks, Live is null), Is.EqualTo((4, 0, false)));
    });

    [Test]
    public void OnlyTimeOnTheBoardCounts() => OnBoard([Bucks], async () =>
    {
        await Pass(2);
        await Leave(Pause);
        await Pass(2);
        await Minimise();
        // Going home starts the pause afresh, so of the 2 + 2 s on the board only the last 2 count
        // and about 2 of 4 are left. The five minutes spent minimised take nothing off.
        Assert.That(await SecondsUntilOffer(), Is.EqualTo(Pause - 2).Within(1));

        await Pass(1.2);
        var fill = Player.Find("Time/Fill")!.Get<Image>()!;
        var fresh = fill.Color;
        await Leave(Life);
        await Minimise();
        // Unlike the pause, a live offer keeps its place: 6 - 1.2 = 4.8 s, less the moments spent
        // on changing pages. Neither the 6 s at home nor the five minutes count.
        Assert.That(Live!.TimeLeft.TotalSeconds, Is.InRange(3, 5));
        await Until(static () => Live.TimeLeft.TotalSeconds <= 1);
        fill = Player.Find("Time/Fill")!.Get<Image>()!;
        // With at most 1 of 6 s left the bar is about a sixth full, and its colour has moved from
        // green towards red.
        Assert.That((fill.FillAmount < 0.4f, fill.Color.G < fresh.G, fill.Color.R > fresh.R), Is.EqualTo((true, true, true)));
        Assert.That(Reported.Count(static report => report.Contains("ad_rewarded_dynamic_offer_bucks")), Is.EqualTo(1));

        await Until(static () => Live is null);
        await SecondsUntilOffer();
        await Pass(0.5);
        // The next offer's tile comes first and its effects fade in later: unseen after 0.5 s,
        // fully shown by 1.7 s.
        var effects = Tile!.GetBelow<FadeGroup>()!.Transform;
        Assert.That(effects.Opacity, Is.Zero);
        await Pass(1.2);
        Assert.That(effects.Opacity, Is.EqualTo(1));

        async Task Leave(double seconds)
        {
            await GoHome();
            await Pass(seconds);
            await GoToBoard();
        }

        static async Task Minimise()
        {
            // The clock moves only while the game is minimised, and the frame afterwards lets the
            // game take in its return before anything is measured.
            Player.SetMinimised(true);
            Clock.SetUtcNow(Clock.UtcNow.AddMinutes(5));
            Player.SetMinimised(false);
            await Wait.NextFrame(Game.Running);
        }
    });

    [Test]
    public void AtThePicnicNoneIsMade() => OnBoard([Bucks], async () =>
    {
        TrialPicnic.Start();
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        await TrialOffers.TurnDown();
        // Three pauses on the event page bring no offer and are not saved up either: back on the
        // main board the full 4 s must pass.
        await Pass(3 * Pause);
        Assert.That(Live, Is.Null);
        await GoHome();
        await GoToBoard();
        Assert.That(await SecondsUntilOffer(), Is.EqualTo(Pause).Within(1));
    });

    [TestCase(0, 1)]
    [TestCase(3, 4)]
    public void ARunHasOneOfferMoreThanItsMaximum(int maximum, int offers) => OnBoard([Bucks], async () =>
    {
        var made = 0;
        DynamicOffersManager.NewOfferAvailable += () => made++;
        // One round more than the offers expected, to show that the count stops. With a maximum of
        // 3 there are five rounds and four offers.
        for (var i = 0; i < offers + 1; i++)
        {
            // 0.2 s over the pause gives the choice time to finish. Expire then ends the offer at
            // once, so that a round need not last its 6 s.
            await Pass(Pause + 0.2);
            DynamicOffersManager.Expire();
        }
        Assert.That(made, Is.EqualTo(offers));
    }, maximum);

    [Test]
    public void AChainSkipsThePauseOnlyAfterAnOpenedOffer() => OnBoard([Bucks], async () =>
    {
        await OpenOffer();
        await Player.Tap("Container/No");
        await Pass(Life);
        // The first offer was over 1 s old when opened, so it ends within 5 of these 6 s. A pause
        // of 4 s would leave nothing live now, so the second offer must have followed directly.
        Assert.That(Live!.TimeLeft.TotalSeconds, Is.GreaterThan(2));
        await Until(static () => Live is null);
        // Nobody opened the second offer, so after it the full pause applies again.
        Assert.That(await SecondsUntilOffer(), Is.EqualTo(Pause).Within(0.1));
    }, chain: true);

    [Test]
    public void BadEntriesNeverAppearAndStopNothing() => OnBoard(
        [Entry("Hat", "1", 1), Entry("PowerUp", "Scissors;9;1", 1), Entry("PowerUp", "Comb;1;1", 1), Entry("Bucks", "many", 1), Entry("Energy", "20", 1), Entry("Token", "0;x;3", 1), Entry("Stars", "3", 5, weight: 1)],
        async () =>
        {
            // The last entry is the only usable one. Its weight is 1 against 100 for the others,
            // so a bad entry that took part in the draw would almost surely win it.
            await SecondsUntilOffer();
            Assert.That(Live, Is.TypeOf<StarsDynamicOffer>());
            Assert.That(Run.Log.Count(static line => line.Text.Contains("Unknown Dynamic offer Type TypeHat")), Is.EqualTo(1));
        });

    [Test]
    public void AFailedChoiceIsLoggedAndTheNextOpeningOfTheBoardTriesAgain() => OnBoard([Bucks], async () =>
    {
        // The error is provoked, so it is announced beforehand; it is still counted below.
        ExpectedErrors.Add("No price today");
        var offer = HeldOffer.Join();
        offer.Answer.SetException(new InvalidOperationException("No price today"));
        // 9 s hold two pauses, yet the offer is asked once and the error logged once: a failed
        // choice is not repeated while the player stays on the board.
        await Pass(2 * Pause + 1);
        Assert.That((offer.Asked, Live is null, Run.Errors.Count(static error => error.Contains("No price today"))), Is.EqualTo((1, true, 1)));

        (offer.Answer = new()).SetResult();
        await GoHome();
        await GoToBoard();
        Assert.That(await SecondsUntilOffer(), Is.EqualTo(Pause).Within(1));
    });

    [Test]
    public void NoSecondChoiceStartsDuringASlowOne() => OnBoard([Bucks], async () =>
    {
        var (offer, made) = (HeldOffer.Join(), 0);
        DynamicOffersManager.NewOfferAvailable += () => made++;
        // From here the first choice hangs on the unanswered task, and opening the board again
        // must not begin another beside it.
        await Until(() => offer.Asked > 0);
        await GoHome();
        await GoToBoard();
        await Pass(Pause + 1);
        Assert.That((offer.Asked, made), Is.EqualTo((1, 0)));
        // The late answer completes the old choice, which then makes exactly one offer.
        offer.Answer.SetResult();
        await Pass(1);
        Assert.That((offer.Asked, made, Tile != null), Is.EqualTo((1, 1, true)));
    });

    [Test]
    public void AmountsPricesAndWeightsFollowThePlayer() => AtHome(async () =>
    {
        // Amounts are rounded to tens, with halves going to the even ten: 165 gives 160 and 195
        // gives 200. The second parameter is a factor that may have a decimal comma, 125 * 1.5 =
        // 187.5 giving 190, and an unreadable one counts as 1.
        foreach (var (parameters, amount) in new[] { ("165", 160), ("195", 200), ("125;1,5", 190), ("125;much", 120) })
            Assert.That((await Calculate("Bucks", parameters, 3)).RewardCount, Is.EqualTo(amount), parameters);

        var pin = HouseStorage.GetRoomTasksPackData(RoomManager.CurrentRoom)!.GetCurrentPack()!.NotificationPrice;
        // One buck short of the current task's price doubles the weight to 200; owning the price
        // brings it back to 100. The entry's price of -1 leaves the gem price to be calculated.
        Own(pin - 1, Currency.Bucks);
        Assert.That(await Calculate("Bucks", "1000;2", -1), Has.Property("GemsPrice").EqualTo(pin).And.Property("Weight").EqualTo(200));
        Own(pin, Currency.Bucks);
        Assert.That((await Calculate("Bucks", "CheapestPin", 3)).Weight, Is.EqualTo(100));

        // A free recharge in hand rules the energy offer out, so it is taken away before the
        // weights are checked.
        Main.MergeDataManager.AddFreeEnergyRecharges(1);
        Assert.That((await Calculate("Energy", "20;35", 0.25)).IsAvailable, Is.False);
        Main.MergeDataManager.ResetFreeEnergyRecharges();
        // The first parameter is the threshold: 20 energy is enough for the normal weight, 19
        // doubles it. The second, 35, is the amount given.
        foreach (var (energy, weight) in new[] { (20, 100), (19, 200) })
        {
            Own(energy, Currency.Energy);
            Assert.That(await Calculate("Energy", "20;35", 0.25), Has.Property("GemsPrice").EqualTo(3).And.Property("Weight").EqualTo(weight));
        }

        foreach (var (stars, weight) in new[] { (0, 100), (50, 200) })
        {
            Own(stars, Currency.Stars);
            Assert.That(await Calculate("Stars", "3", 5), Has.Property("Weight").EqualTo(weight).And.Property("IsAvailable").True);
        }
        foreach (var story in PersonManager.Persons.SelectMany(static person => person.Config()!.Episodes))
            NarrativeDataManager.CompleteStory(story);
        Assert.That((await Calculate("Stars", "3", 5)).IsAvailable, Is.False, "all stories are played");
    });

    [Test]
    public void ATokenIsOneThatAnOrderLacks() => AtHome(async () =>
    {
        TrialBoard.Save("p4");
        TrialOrders.Add("c6 p4 c2");
        await GoToBoard();
        Main.MergeDataManager.OnTokenViewed(TokenType.CoffeeToGo, 6);
        // Repeated because a single draw could hit the right token by chance.
        for (var i = 0; i < 8; i++)
        {
            var offer = (TokenDynamicOffer)await Calculate("Token", "1;4;9", -1);
            // The order wants c6, p4 and c2. p4 lies on the board and c2 is under the lowest level
            // of 4, which leaves c6; the first parameter takes one level off, giving 5.
            Assert.That((offer.TokenType, offer.TokenLevel, offer.GemsPrice, offer.IsAvailable), Is.EqualTo((TokenType.CoffeeToGo, 5, TokensConfig.BubbleConfig.GetConfig(TokenType.CoffeeToGo, 5)!.UnlockPrice, true)));
        }
        Assert.That((await Calculate("Token", "0;4;9", 2)).GemsPrice, Is.EqualTo(8));
        // Each leaves no level to offer: 6 is below 7, nothing lies between 4 and 0, and 6 - 6 = 0
        // is below 4.
        foreach (var parameters in new[] { "0;7;9", "0;4;0", "6;4;9" })
            Assert.That((await Calculate("Token", parameters, -1)).IsAvailable, Is.False, parameters);
    });

    [Test]
    public void EnergyIsThatOfTheBoardInUse() => AtHome(async () =>
    {
        TrialPicnic.Start("Picnic");
        var (picnic, home) = (AdditionalGridEventDataManager.GameContainer!.MergeDataManager.EnergyController, Main.MergeDataManager.EnergyController);
        GameService.SetCurrentGameContainer("Picnic");
        // Taken before the reward, with the 35 already added for the picnic. The home board must
        // stay as it was.
        var before = (picnic.Amount + 35, home.Amount);
        await (await Calculate("Energy", "20;35", 1)).ApplyReward(Home.Transform);
        Assert.That((picnic.Amount, home.Amount), Is.EqualTo(before));
    });

    [Test]
    public void EveryShippedOfferCanCome() => AtHome(async () =>
    {
        TrialBoard.Save("p1");
        TrialOrders.Add("c6");
        await GoToBoard();
        Main.MergeDataManager.OnTokenViewed(TokenType.CoffeeToGo, 6);
        // The multiplier is raised because the first task of the house would be worth less than a gem.
        Json.Overwrite(DynamicOffersConfig.GlobalConfig, """{ "_bucksToGemsMultiplier": 1 }""");
        // Configure is not called here, so these are the shipped entries. The order and the viewed
        // token above give the token offers something to choose.
        var offers = DynamicOffersConfig.Datas.ConvertAll(DynamicOffersBuilder.GetOffer);
        await Task.WhenAll(offers.Select(static offer => offer.RecalculateData()));
        Assert.That(offers.Where(static offer => !offer.IsAvailable || offer.Weight == 0).Select(static offer => offer.Data.OfferId), Is.Empty);
    });

    /// <param name="parameters">The offer's parameters, separated by semicolons.</param>
    private static string Entry(string kind, string parameters, double price, int rest = -1, int weight = 100) => FormattableString.Invariant($$"""
        { "_offerType": "Type{{kind}}", "_params": ["{{parameters.Replace(";", "\", \"")}}"], "_price": {{price}},
          "_defaultWeight": {{weight}}, "_modifiedWeight": {{2 * weight}}, "_cooldown": {{rest}}, "_duration": {{Life}} }
        """);

    /// <summary>
    /// Overwrites the shared configuration. The flag is spelled out because C# would print True,
    /// which JSON does not know.
    /// </summary>
    private static void Configure(string[] entries, int maximum = 9, bool chain = false) => DynamicOffersConfig.Instance.FromJson($$"""
        { "_datas": [{{string.Join(',', entries)}}], "_globalConfig": { "_maxOffersPerSession": {{maximum}}, "_globalCooldown": {{Pause}},
          "_adUnlockLimit": 5, "_bucksToGemsMultiplier": 0.5, "_defaultTokenPrice": 8, "_chainEnabled": {{(chain ? "true" : "false")}} } }
        """);

    /// <summary>
    /// Replaces the configuration with this single entry. A price of -1 has the offer work out its
    /// own.
    /// </summary>
    private static async Task<BaseDynamicOffer> Calculate(string kind, string parameters, double price)
    {
        Configure([Entry(kind, parameters, price)]);
        var offer = DynamicOffersBuilder.GetOffer(DynamicOffersConfig.Datas[0]);
        await offer.RecalculateData();
        return offer;
    }

    /// <summary>
    /// Measured on the game's real-time clock, and close to zero if an offer is already live.
    /// </summary>
    private static async Task<double> SecondsUntilOffer()
    {
        var start = Clock.RealTime;
        await Until(static () => Live is not null);
        return Clock.RealTime - start;
    }

    private void OnBoard(string[] entries, Func<Task> play, int maximum = 9, bool chain = false) => AtHome(async () =>
    {
        Configure(entries, maximum, chain);
        await GoToBoard();
        // Unlocked last, when the entries are in place and the board is open, so the first pause
        // starts just before the test's own steps.
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DynamicOffers);
        await play();
    });

    private async Task OpenOffer()
    {
        await SecondsUntilOffer();
        // Gives the tile time to settle before its place is looked up and tapped.
        await Pass(1);
        await Player.Tap(Player.PlaceOf(Tile!.Object));
        await Until(static () => BasePopup.Top is DynamicOffersPopup { ViewState: ViewState.Opened });
    }

    /// <summary>An offer that is never available, but for whose answer every choice waits.</summary>
    private sealed class HeldOffer() : BaseDynamicOffer(DynamicOffersConfig.Datas[0])
    {
        /// <summary>
        /// Can be replaced, because a completion source is completed only once and a later choice
        /// may need another answer.
        /// </summary>
        public TaskCompletionSource Answer { get; set; } = new();
        public int Asked { get; private set; }
        public override RewardAdsPlacement AdsPlacement => default;
        public override GamePlacement GamePlacement => default;

        public static HeldOffer Join()
        {
            // Call it after Configure, since the base takes the first entry. The list is reached
            // by its field name, so renaming Offers breaks this only at run time.
            var offer = new HeldOffer();
            ((List<BaseDynamicOffer>)typeof(DynamicOffersManager).GetField("Offers", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!).Add(offer);
            return offer;
        }

        public override Task RecalculateData()
        {
            Asked++;
            return Answer.Task;
        }

        public override Task ApplyReward(Transform from) => throw new NotSupportedException();
    }
}
