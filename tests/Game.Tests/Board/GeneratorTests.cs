/*
 * Checks how a generator at cell (0, 0) spends energy and charges, makes products and refills by
 * countdown, skip or video. The set-up swaps in the small catalogue; a test then calls
 * OpenSelected, which saves a row, sets the charges and the next refill time, opens the board and
 * taps once. That tap just selects, so the next Tap(0, 0) is the one that produces. Pass lets game
 * time run, while the tests of absence move Clock themselves between closing and opening. Results
 * are read through Machine, State, Products and SecondsLeft, which look at the live board and
 * clock at each read.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>
/// Tests of generators, with a small catalogue. M1 gives espressos: 5 charges every 100 s, 15 at most. M2 also pauses for 10 s after each tap, and M3
/// gives a token that the catalogue lacks. P1 is disposable, with 4 charges and 3 tokens for a tap.
/// </summary>
public class GeneratorTests : BoardTest
{
    private const string Gives = """ "_childItems": [{ "_item": ["CoffeeToGo", 1] }] """;
    /// <summary>
    /// Spliced into all three machine levels. The batch of 5 and the cap of 15 that the tests count
    /// on are not set here, so they rest on the defaults of ParentConfig.
    /// </summary>
    private const string Generator = """ "$type": "ParentConfig", "_type": "CoffeeMachine", "_globalCoolDown": 100, "_globalSkipPrices": [10, 20], "_adsSkips": [true] """;
    /// <summary>
    /// With two dollar signs, single braces are plain JSON and double braces are the holes where
    /// Generator and Gives go in.
    /// </summary>
    private const string Catalogue = $$"""
        { "_tokenLevels": [
          { "_type": "CoffeeMachine", "_tokens": [
            { {{Generator}}, "_level": 1, {{Gives}} },
            { {{Generator}}, "_level": 2, "_localCoolDown": 10, "_localSkipPrice": 4, {{Gives}} },
            { {{Generator}}, "_level": 3, "_childItems": [{ "_item": ["Pie", 1] }] }] },
          { "_type": "Purse", "_tokens": [
            { "$type": "DisposableParentConfig", "_type": "Purse", "_level": 1, "_charges": 4, "_tokensOnTap": 3, "_sellingPrice": 1, {{Gives}} },
            { "$type": "TokenConfig", "_type": "Purse", "_level": 2 }] },
          { "_type": "CoffeeToGo", "_tokens": [
            { "$type": "TokenConfig", "_type": "CoffeeToGo", "_level": 1 },
            { "$type": "TokenConfig", "_type": "CoffeeToGo", "_level": 2 }] }] }
        """;

    /// <summary>
    /// Looked up at each read, so it follows whatever stands at (0, 0) now; the cast throws if that
    /// is not a generator.
    /// </summary>
    private TokenParent Machine => (TokenParent)Board.At(0, 0).Token;
    private ParentTokenModifier State => Machine.Modifier;
    private static int Energy => Saved.EnergyAmount;
    /// <summary>
    /// Counts products of every level together, so one raised by a card counts too.
    /// </summary>
    private int Products => Grid.FindAll(t => t.Type == TokenType.CoffeeToGo).Count;
    private double SecondsLeft => (State.RechargeTime - Clock.UtcNow).TotalSeconds;

    [SetUp]
    public void UseTheCatalogue()
    {
        // The value is thrown away: the read is there for what the getter does, and it has to come
        // before the catalogue is replaced.
        _ = Saved;
        TokensConfig.Instance.FromJson(Catalogue);
        PlayerDataManager.Set(100, Currency.Gems, CurrencyBarUpdateType.None);
    }

    /// <summary>
    /// The opening tap has made nothing, yet the glow and the viewed mark are already there. The
    /// second tap takes 1 of 200 energy and 1 of 15 charges. Restart reads the save back, so the
    /// energy, the charge and the new token must all have reached it.
    /// </summary>
    [Test]
    public void ASecondTapPaysAndProducesAndAllIsSavedTogether()
    {
        OpenSelected("M1");
        Assert.That((Products, Machine.Glow.IsPlayingVfx, Saved.IsTokenViewed(TokenType.CoffeeToGo, 1)), Is.EqualTo((0, true, true)));
        var (heard, mechanic) = (new List<string>(), Board.GetMechanics<ParentMechanics>()!);
        ParentMechanics.TokenSpawnedStatic += _ => heard.Add("spawned static");
        mechanic.TokenSpawned += _ => heard.Add("spawned");
        mechanic.EnergySpent += _ => heard.Add("energy");
        ParentMechanics.ChargeSpentStatic += _ => heard.Add("charge static");
        mechanic.ChargeSpent += () => heard.Add("charge");
        Pass(1);

        Tap(0, 0);
        // For the product and for the charge the static event comes before the instance one, and
        // energy is told between the two pairs. Listeners may lean on this order.
        Assert.That(heard, Is.EqualTo(["spawned static", "spawned", "energy", "charge static", "charge"]));
        Assert.That((Heard(Sounds.Merge.m_obj_click), Heard(Sounds.Merge.m_obj_add)), Is.EqualTo((true, true)));
        Restart();
        Assert.That((Energy, Saved.GetTokens().Length, ((ParentTokenModifier)Saved.GetTokens()[0].Modifier!).ChargesLeft), Is.EqualTo((199, 2, 14)));
    }

    /// <summary>
    /// Each case takes away one condition of a successful tap. Energy, charges and the number of
    /// holders must stay as they were, whatever the reason.
    /// </summary>
    [TestCase("no energy")]
    [TestCase("no charges")]
    [TestCase("no cell")]
    [TestCase("no product")]
    [TestCase("switched off")]
    public void ATapThatCannotProduceSaysWhyAndSpendsNothing(string lack)
    {
        OpenSelected(lack == "no product" ? "M3" : "M1", charges: lack == "no charges" ? 0 : 15);
        var isFull = false;
        Board.BoardFilled += () => isFull = true;
        Board.IsGeneratorEnabled = lack != "switched off";
        if (lack == "no energy")
            Saved.EnergyController.Set(0);
        // Locking the whole grid after opening leaves no cell for a product, while the machine
        // itself can still be tapped.
        if (lack == "no cell")
            Array.Fill(Saved.MergeLocks.Array!, true);
        // The 1 stands for the machine alone, so a product that slipped through would show in the
        // count of holders.
        var before = (Energy, State.ChargesLeft, 1);

        Tap(0, 0);
        Assert.That((Energy, State.ChargesLeft, Grid.Holders.Count()), Is.EqualTo(before));
        // Just two refusals have a text; for the other three the list of labels must be empty.
        Assert.That(Labels.SingleOrDefault(), Is.EqualTo(lack switch { "no charges" => Texts.Page.Merge.NoCharges, "no cell" => Texts.Page.Merge.BoardFull, _ => null }));
        Assert.That(isFull, Is.EqualTo(lack == "no cell"));
        Assert.That(Reported.Any(r => r.Contains("not_enough_energy")), Is.EqualTo(lack == "no energy"));
        // Either the sound or the popup will do as an answer. A missing product and a switched-off
        // generator stay silent.
        Assert.That(Heard(Sounds.Merge.board_full) || Scene.FindFirst<MoreEnergyPopup>() != null, Is.EqualTo(lack is "no energy" or "no charges" or "no cell"));
    }

    /// <summary>
    /// Pie is not in the catalogue, so the first tap skips it and makes the queued level 2 product
    /// at once, for the usual 1 energy. With the queue empty, the second tap falls back to the
    /// configured level 1.
    /// </summary>
    [Test]
    public void QueuedProductsComeFirstAndUnknownOnesAreDropped()
    {
        OpenSelected("M1");
        State.SetCustomDropQueue([new(TokenType.Pie, 1), new(TokenType.CoffeeToGo, 2)]);
        Tap(0, 0);
        Assert.That((Grid.AmountOfItems(TokenType.CoffeeToGo, 2), Energy), Is.EqualTo((1, 199)));
        // With this flag off a tap still costs energy: 199 goes to 198, while the charges stay at
        // the 14 left by the first tap.
        ParentMechanics.IsConsumingChargesEnabled = false;
        Tap(0, 0);
        Assert.That((Grid.AmountOfItems(TokenType.CoffeeToGo, 1), Energy, State.ChargesLeft), Is.EqualTo((1, 198, 14)));
    }

    /// <summary>
    /// The machine has no charges at all, so whatever it makes is owed to the battery. Tap one uses
    /// battery and card and gives level 2, tap two uses the battery alone and gives level 1, and
    /// tap three finds both used up and gives nothing. Energy stays at 200 throughout.
    /// </summary>
    [Test]
    public void ABatteryMakesTapsFreeAndACardRaisesTheProductWhileTheyLast()
    {
        OpenSelected("M1", charges: 0);
        Boost(TokenType.Battery, level: 1, uses: 2);
        Boost(TokenType.CreditCard, level: 3, uses: 1);
        Assert.That((Machine.Glow.IsPlayingBoosterVfx, Machine.TimerIndicator.IsVisible), Is.EqualTo((true, false)));
        for (var i = 0; i < 3; i++)
            Tap(0, 0);
        Assert.That((Grid.AmountOfItems(TokenType.CoffeeToGo, 2), Grid.AmountOfItems(TokenType.CoffeeToGo, 1), Energy, State.ChargesLeft), Is.EqualTo((1, 1, 200, 0)));
        Assert.That((Machine.Glow.IsPlayingBoosterVfx, Machine.TimerIndicator.IsVisible), Is.EqualTo((false, true)));
    }

    /// <summary>
    /// Follows one generator from its last charge through the visible countdown to the silent
    /// refills. The timer shows while it is empty and goes when the first batch of 5 lands.
    /// </summary>
    [Test]
    public void RunEmptyItCountsDownToOneBatchAndThenRefillsSilently()
    {
        OpenSelected("M1");
        var (started, title) = (0, Board.InfoPanel.Button.Object.Parent!.Get<TokenInfoOneButtonFlow>()!.Title);
        TokenParent.StaticRechargeStarted += _ => started++;
        State.ChargesLeft = 1;
        Tap(0, 0);
        Assert.That((Machine.TimerIndicator.IsVisible, Machine.Glow.IsPlayingVfx, SkipButton().ButtonText), Is.EqualTo((true, false, "10")));

        Pass(55);
        // The skip price falls with the time left: 45 of 100 s remain, so 10 becomes 4.5 and is
        // shown as 5.
        Assert.That((started, SkipButton().ButtonText, title.Value), Is.EqualTo((1, "5", "0m 45s")));
        Assert.That(Machine.TimerIndicator.FillAmount, Is.EqualTo(SecondsLeft / 100).Within(0.002));
        Play(() => Wait.Until(() => Machine.HasCharges, Game.Running));
        Assert.That((State.ChargesLeft, Machine.TimerIndicator.IsVisible, Heard(Sounds.Merge.m_obj_light)), Is.EqualTo((5, false, true)));
        // Later batches arrive without a timer until the cap: 5, 10, 15 and then 15 again. The
        // extra 0.1 s carries each wait past the moment of the refill.
        foreach (var expected in (int[])[10, 15, 15])
        {
            Pass(100.1);
            Assert.That(State.ChargesLeft, Is.EqualTo(expected));
        }
    }

    /// <summary>
    /// Using the last charge must not start a new 100 s: the 30 s already running go on, so 29 are
    /// left after one second and the batch comes after 31.
    /// </summary>
    [Test]
    public void RunningEmptyGoesOnWithTheSilentCountdown()
    {
        OpenSelected("M1", charges: 1, secondsLeft: 30);
        Tap(0, 0);
        Pass(1);
        Assert.That(SecondsLeft, Is.EqualTo(29).Within(1));
        Pass(30);
        Assert.That(State.ChargesLeft, Is.EqualTo(5));
    }

    /// <summary>
    /// The first batch is due after 30 s and the next ones every 100 s from there. After 150 s
    /// away, 120 s lie past the first, which makes two batches, 10 charges, and leaves 80 s to the
    /// third. A clock set back by 5000 s gives nothing and shortens the wait to one full cooldown
    /// instead of 5030 s.
    /// </summary>
    [TestCase(20, 0, 10)]
    [TestCase(30, 5, 100)]
    [TestCase(80, 5, 50)]
    [TestCase(150, 10, 80)]
    [TestCase(1_000_000, 15, null)]
    [TestCase(-5000, 0, 100)]
    public void TimeAwayCountsInItsOwnRhythm(int away, int charges, int? secondsLeft)
    {
        OpenSelected("M1", charges: 0, secondsLeft: 30);
        Board.ReleaseGame();
        Clock.SetUtcNow(Clock.UtcNow.AddSeconds(away));
        Board.OpenAsPageDoes();
        Assert.That(State.ChargesLeft, Is.EqualTo(charges));
        // At the cap no further batch is due, which shows as a refill time more than 1e9 s away.
        Assert.That(SecondsLeft, secondsLeft is null ? Is.GreaterThan(1e9) : Is.EqualTo(secondsLeft).Within(1));
    }

    /// <summary>
    /// Here the board stays open while the application is paused, so the catching up has to happen
    /// on resume: 152 s cover the batches due at 30 and 130.
    /// </summary>
    [Test]
    public void ARestoredWindowCreditsWhatHasPassed()
    {
        OpenSelected("M1", charges: 0, secondsLeft: 30);
        Run.Game.Application.SetPaused(true);
        Clock.SetUtcNow(Clock.UtcNow.AddSeconds(150));
        Run.Game.Application.SetPaused(false);
        Pass(2);
        Assert.That((State.ChargesLeft, Machine.TimerIndicator.IsVisible), Is.EqualTo((10, false)));
    }

    /// <summary>
    /// The skip is clicked straight after the tap, while the machine is still moving. It must give
    /// one batch of 5 and use up the free recharge.
    /// </summary>
    [Test]
    public void ASkipGivesOneBatchEvenDuringThePunchAndTheNextCostsMore()
    {
        OpenSelected("M1");
        State.ChargesLeft = 1;
        Saved.AddFreeParentRecharges(1);
        Tap(0, 0);
        Assert.That(SkipButton().ButtonText, Is.EqualTo(Texts.Common.Free));
        SkipButton().ClickCallback!();
        Pass(2);
        Assert.That((State.ChargesLeft, Machine.TimerIndicator.IsVisible, Saved.ParentFreeRechargeCount), Is.EqualTo((5, false, 0L)));

        // Five taps use up the batch. The free skip has counted as the first one, so the second
        // price, 20, is now asked.
        for (var i = 0; i < 5; i++)
            Tap(0, 0);
        Pass(1);
        Assert.That(SkipButton().ButtonText, Is.EqualTo("20"));

        Pass(100);
        // Moves the last skip back by the whole price cooldown, which returns the price to the
        // first entry of the list.
        State.LastSkipPriceTime = Clock.Now.AddSeconds(-ConstantsConfig.ParentSkipRechargePriceCooldown);
        for (var i = 0; i < 5; i++)
            Tap(0, 0);
        Assert.That(SkipButton().ButtonText, Is.EqualTo("10"), "long after the last skip the price is the lowest again");
    }

    /// <summary>
    /// Watched to the end, the video gives the batch at once; left early, it gives nothing and the
    /// 30 s go on.
    /// </summary>
    [TestCase(true)]
    [TestCase(false)]
    public void AVideoSkipsOrLeavesTheCountdownRunning(bool isWatched)
    {
        TrialAds.SwitchOn();
        OpenSelected("M1", charges: 0, secondsLeft: 30);
        Machine.GetInfoPanelParams()!.AdsButtonParams!.ClickCallback();
        Play(() => isWatched ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
        Pass(8);
        Assert.That(State.ChargesLeft, Is.EqualTo(isWatched ? 5 : 0));
        // The old countdown would have ended by now. The watched case must still have 5, not 10,
        // so the skip has to replace that countdown and not merely add to it.
        Pass(22);
        Assert.That(State.ChargesLeft, Is.EqualTo(5));
    }

    /// <summary>
    /// With the Parent step removed the lesson counts as not yet done. The empty generator then
    /// stands still: after 110 s, more than a full cooldown, it has no charge and its indicator is
    /// still full.
    /// </summary>
    [Test]
    public void BeforeItsLessonAnEmptyOneWaitsAndItsSkipRaisesNoPrice()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Parent);
        TrialAds.SwitchOn();
        OpenSelected("M1", charges: 1);
        Tap(0, 0);
        Pass(110);
        Assert.That((State.ChargesLeft, Machine.TimerIndicator.FillAmount), Is.EqualTo((0, 1f)).Within(0.02));
        Reopen();
        // The held countdown reads one minute, not the catalogue's 100 s, and no video is offered.
        Assert.That((State.ChargesLeft, SkipButton().Title, Machine.GetInfoPanelParams()!.AdsButtonParams is null), Is.EqualTo((0, "1m 0s", true)));
        SkipButton().ClickCallback!();
        // The batch is given but the skip is not counted, so the first skip after the lesson still
        // has the lowest price.
        Assert.That((State.ChargesLeft, State.SkipRechargeCount), Is.EqualTo((5, 0)));
    }

    /// <summary>
    /// Runs all four combinations. The answer to a tap without energy is missing in one of them:
    /// held back while the Gems step is not done.
    /// </summary>
    [Test]
    public void OnlyALessonHoldsTheRefillPopupBackAndOnlyUntilEnergyCanBeBought([Values] bool isHeldBack, [Values] bool canBeBought)
    {
        TutorialController.IsEnergyPopupAvailable = !isHeldBack;
        if (!canBeBought)
            TutorialDataManager.RemoveTutorialStep(TutorialId.Gems);
        OpenSelected("M1");
        Saved.EnergyController.Set(0);
        Tap(0, 0);
        Assert.That(Heard(Sounds.Merge.board_full) || Scene.FindFirst<MoreEnergyPopup>() != null, Is.EqualTo(!isHeldBack || canBeBought));
    }

    /// <summary>
    /// The video is started on one opening and watched to its end on the next. Its reward belongs
    /// to the closed page and must be dropped.
    /// </summary>
    [Test]
    public void AVideoCutOffByTheClosingPageLeavesTheCountdownAlive()
    {
        TrialAds.SwitchOn();
        OpenSelected("M1", charges: 0, secondsLeft: 30);
        var view = Machine;
        Machine.GetInfoPanelParams()!.AdsButtonParams!.ClickCallback();
        Pass(1);
        Reopen();
        Play(() => TrialAds.Watch(Player));
        Pass(4);
        // The reopened board uses the same view object again, so a late callback would hit a live
        // generator; no charges shows that it did not.
        Assert.That((Machine, State.ChargesLeft), Is.EqualTo((view, 0)));
        Pass(22);
        Assert.That(State.ChargesLeft, Is.EqualTo(5));
    }

    /// <summary>
    /// The extra button needs both the Linear flow and a second machine of the kind, so the last
    /// one cannot be given away.
    /// </summary>
    [TestCase("Default", "M1 M1", false)]
    [TestCase("Linear", "M1", false)]
    [TestCase("Linear", "M1 M1", true)]
    public void OnlyTheLinearFlowLetsASpareEmptyOneGo(string flow, string row, bool isOffered)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        OpenSelected(row, charges: 0);
        Assert.That(Machine.GetInfoPanelParams()!.AdditionalButtonParams is not null, Is.EqualTo(isOffered));
    }

    /// <summary>
    /// The three videos are counted in the save: a restart one minute later finds them still used
    /// up, and a restart a day later makes them available again.
    /// </summary>
    [Test]
    public void VideosAreLimitedForTheRunAndForTheDay()
    {
        for (var i = 0; i < 3; i++)
        {
            Assert.That(Saved.IsParentAdRechargeAvailable);
            Saved.OnParentAdRechargeShowed();
        }
        Clock.SetUtcNow(Clock.UtcNow.AddMinutes(1));
        Restart();
        Assert.That(Saved.IsParentAdRechargeAvailable, Is.False);
        Restart(TimeSpan.FromDays(1));
        Assert.That(Saved.IsParentAdRechargeAvailable);
    }

    /// <summary>
    /// The second tap falls into the 10 s pause and makes nothing. After 5.5 s, 4.5 are left: the
    /// price of 4 becomes 1.8, shown as 2, and the title drops the fraction. Skipping ends the
    /// pause without touching the charges, so two products leave 13 of 15.
    /// </summary>
    [Test]
    public void APauseAfterATapIsShownAndSkippingItKeepsTheCharges()
    {
        OpenSelected("M2");
        Tap(0, 0);
        Tap(0, 0);
        Pass(5.5);
        Assert.That((Products, SkipButton().ButtonText, SkipButton().Title), Is.EqualTo((1, "2", "0m 4s")));
        SkipButton().ClickCallback!();
        Tap(0, 0);
        Assert.That((Products, State.ChargesLeft), Is.EqualTo((2, 13)));
        Pass(10.1);
        Assert.That((Machine.HasCharges, Machine.TimerIndicator.IsVisible), Is.EqualTo((true, false)));
    }

    /// <summary>
    /// The first tap is free through the battery and makes 3. The next two are paid from the 4
    /// charges and make 3 and then the 1 that is left: 7 products and 200 - 4 = 196 energy.
    /// ChargeSpent comes once for a tap, whatever the number of products, and for the free tap too.
    /// </summary>
    [Test]
    public void ADisposableOnePaysForEachProductAndLeavesAfterItsLast()
    {
        OpenSelected("P1 P1");
        var taps = 0;
        Board.GetMechanics<ParentMechanics>()!.ChargeSpent += () => taps++;
        Boost(TokenType.Battery, level: 1, uses: 1);
        Tap(0, 0);
        Assert.That((Products, Energy), Is.EqualTo((3, 200)), "the battery holds for the whole tap");
        Tap(0, 0);
        Tap(0, 0);
        Assert.That((Products, Energy, taps), Is.EqualTo((7, 196, 3)));

        // Between its last product and its removal the purse is still on the board, so it must
        // refuse merging, dragging and the info panel.
        var leaving = Board.At(0, 0);
        Assert.That((Board.At(1, 0).CanUpgrade(leaving), leaving.DragEnabled, leaving.Token.GetInfoPanelParams()), Is.EqualTo((false, false, (ButtonsFlowParams?)null)));
        Pass(0.32);
        // The save holds the 7 products and the other purse.
        Assert.That((Grid.Cells[0, 0].IsEmpty, Saved.GetTokens().Length, Board.SelectedToken), Is.EqualTo((true, 8, (TokenWrapper?)null)));
    }

    /// <summary>
    /// Two taps use the 4 charges, and the page closes after 0.2 s, before the purse has gone. The
    /// next opening has to finish the removal and leave the neighbour untouched.
    /// </summary>
    [Test]
    public void OneThatWasLeavingWhenThePageClosedLeavesAtTheNextOpening()
    {
        OpenSelected("P1 P1");
        Tap(0, 0);
        Tap(0, 0);
        Pass(0.2);
        Reopen();
        Pass(0.32);
        Assert.That(Grid.FindAll(TokenType.Purse, 1, includeLocked: true), Is.EqualTo([Board.At(1, 0)]));
        AssertAtRest(Board.At(1, 0));
    }

    [Test]
    public void ACooldownOfNothingIsReportedAndReplaced()
    {
        // The digits 100 occur in the catalogue just as the global cooldown, so the replacement
        // sets that to 0 for the machine levels and changes nothing else.
        TokensConfig.Instance.FromJson(Catalogue.Replace("100", "0"));
        Assert.That(Run.Errors, Has.Some.Contains("CoffeeMachine:1"));
        Assert.That(((ParentConfig)TokensConfig.GetConfig(TokenType.CoffeeMachine, 1)!).GlobalCooldown, Is.EqualTo(7200));
    }

    /// <summary>
    /// Charges and refill time are written into the save before the board opens, so opening reads
    /// them as it would a real save. A token without a ParentTokenModifier, such as the purse,
    /// ignores both arguments.
    /// </summary>
    private void OpenSelected(string row, int charges = 15, int secondsLeft = 100)
    {
        TrialBoard.Save(row);
        if (Saved.GetTokens()[0].Modifier is ParentTokenModifier state)
            (state.ChargesLeft, state.RechargeTime) = (charges, EnergyController.Now.AddSeconds(secondsLeft));
        OpenSaved();
        // Selects the token, so that the next tap on it produces.
        Tap(0, 0);
    }

    /// <summary>
    /// Asks for the panel again at each call, since price and title change with the time left.
    /// </summary>
    private ButtonParams SkipButton() => Machine.GetInfoPanelParams()!.MainButtonParams!;

    /// <summary>
    /// Writes the booster straight into the token's data, without dropping one on it, so the view
    /// has to be told to catch up.
    /// </summary>
    private void Boost(TokenType type, int level, int uses)
    {
        Board.At(0, 0).TokenData.AppliedBoosters.Add(new() { Type = type, Level = level, ChargesLeft = uses });
        Board.At(0, 0).Token.UpdateBoosters();
    }
}
