/*
 * Checks where the strip places its entries: orders hold the visible row, while event entries wait
 * beyond its edge behind the pull. SetUp adds four orders before each test; a test then starts its
 * events, opens the page through the base class and reads positions from Strip. Entries come into
 * view when she pulls or drags, when one is told to step out, or when a full window box pays. The
 * checks compare the left edge of the first order with its resting place, so any shift of the row
 * shows up as a difference.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Scenes;
using static Lumora.Scenes.TrialOrders;

namespace Lumora.Tests;

/// <summary>Orders have the counter. What else there is waits out of sight, and comes when she wants it or must not miss it.</summary>
public sealed class BehindThePostTests : StripTest
{
    /// <summary>
    /// Position.X is the middle of the card, so half the width is taken off to get its left edge;
    /// cards of different widths can then be compared.
    /// </summary>
    private float FirstOrder => Strip.TaskListElements[0].Position.X - Strip.TaskListElements[0].Width / 2;
    private bool IsLampLit => Player.Find("Lamp") != null;

    /// <summary>
    /// These four orders come before whatever a test adds, which is why the counts below start from
    /// four.
    /// </summary>
    [SetUp]
    public void MakeFourOrders()
    {
        foreach (var targets in (string[])["a5", "a6", "a7", "a8"])
            Add(targets);
    }

    [Test]
    public void OrdersStandStillUntilSheLooksAtTheEventsAndComeBackWithAMerge() => Run.Play(async () =>
    {
        await OpenWithAll("c1 c1 p1 p1");
        // The resting place is read before the events start, so that their arrival can be shown
        // not to push the orders.
        var rest = FirstOrder;
        TrialFeatures.StartBakeOff();
        TrialFeatures.StartButterflies();
        await Rest(1);
        // Seven entries are the four orders and three others, yet the first order has not moved.
        Assert.That((Strip.Count, FirstOrder), Is.EqualTo((7, rest)));

        await Player.Tap("Pull");
        await Rest(1);
        Assert.That(Strip.Items.Take(2).All(Strip.IsWhole));
        await Player.DragCell((0, 0), (1, 0));
        await Rest(1);
        // A merge made shortly after the pull does not send the row back; the one made after a
        // longer rest does.
        Assert.That(FirstOrder, Is.GreaterThan(rest + 4), "she still looks");
        await Rest(2);
        await Player.DragCell((2, 0), (3, 0));
        await Rest(1);
        Assert.That(FirstOrder, Is.EqualTo(rest).Within(0.01));
    });

    /// <summary>
    /// The sign gives the direction. With 0.8 the row starts at the orders and is drawn towards the
    /// events; with -0.8 it starts at the events, shown beforehand, and is drawn back.
    /// </summary>
    [TestCase(0.8f, true)]
    [TestCase(-0.8f, false)]
    public void LetGoAmongTheEventsTheRowGoesOnToTheNearerEnd(float share, bool showsEvents) => Run.Play(async () =>
    {
        TrialFeatures.StartBakeOff();
        await TrialFlowers.StartAndGreet();
        await OpenWithAll();
        // The full way is 5.3 sixteenths of the screen's width, so a share of 0.8 moves the finger
        // by 4.24 sixteenths.
        var (from, way) = (Player.PlaceOf(Strip.Object), new Vector2(5.3f * Screen.Width / 16, 0));
        if (!showsEvents)
            await Strip.ShowEvents();
        // The end point is given twice, so the last leg covers no distance and the row is let go
        // from there without a swing.
        await Player.Drag(2, from, from + share * way, from + share * way);
        await Rest(1);
        Assert.That(Strip.IsWhole(Strip.Items[0]), Is.EqualTo(showsEvents));
    });

    /// <summary>
    /// Boxes without a flower are in full view from the opening. The first unit of currency ends
    /// that, and after a rest they have gone from full view.
    /// </summary>
    [Test]
    public void NewWindowBoxesStandBesideTheOrdersUntilTheirFirstFlower() => Run.Play(async () =>
    {
        await TrialFlowers.StartAndGreet();
        await OpenWithAll();
        await Rest();
        var boxes = Strip.Items.OfType<CurrencyFarmingEventTaskElement>().Single();
        Assert.That(Strip.IsWhole(boxes));
        CurrencyFarmingEventDataManager.ApplyCurrency(1);
        await Rest(5);
        Assert.That(Strip.IsWhole(boxes), Is.False);
    });

    [Test]
    public void UnderHerFingerNothingMoves() => Run.Play(async () =>
    {
        Add("c2");
        await Open("c1 c1");
        // Both are copied into lists, and the places are plain numbers, so later changes in the
        // strip cannot alter what is compared.
        var (order, places) = (Shown.ToList(), Places());
        // The hold is not awaited yet, because the changes must happen during it: 0.2 and 1 make
        // 1.2 of its 1.5.
        var hold = Player.Hold(Player.PlaceOf(Card("a5").Object), 1.5);
        await Rest(0.2);
        // The new token makes the c2 order ready, which would move it to the front, and the new p1
        // order would add a card. Both have to wait for the finger.
        Board.Grid.Spawn(3, 0, TokensConfig.GetConfig(TokenType.CoffeeToGo, 2), false);
        Add("p1");
        Generator.RequestRefresh();
        await Rest(1);
        Assert.That((Shown, Places()), Is.EqualTo((order, places)));
        await hold;
        // Lifting the finger does not release the changes at once; 0.15 later the cards still
        // stand where they were.
        await Rest(0.15);
        Assert.That(Places(), Is.EqualTo(places), "nor right after it");
        await Rest();
        // Four orders from SetUp, c2 and p1 make six, with the ready one first.
        Assert.That((Shown.First(), Shown.Count()), Is.EqualTo(("c2", 6)));

        List<float> Places() => Strip.TaskListElements.ConvertAll(static card => card.Position.X);
    });

    [Test]
    public void WhatCanBeCollectedStepsOutTwoAtMostAndFirstWhatIsLostAtMidnight() => Run.Play(async () =>
    {
        TrialFeatures.StartBakeOff();
        TrialFeatures.StartPass();
        await TrialFlowers.StartAndGreet();
        CurrencyFarmingEventDataManager.ApplyCurrency(1);
        await OpenWithAll();
        // The list keeps the same three entries in hand, whatever order the strip gives them
        // later.
        var events = Strip.Items.Take(3).ToList();
        // The pass has a first reward to collect.
        Strip.StepOut(events[2], isOut: false, isLostAtMidnight: false);
        await Rest(1);
        var rest = FirstOrder;
        Strip.StepOut(events[0], isOut: true, isLostAtMidnight: false);
        await Rest(1);
        // One entry that steps out pushes the orders by its own width and a gap of 0.25.
        Assert.That((Strip.IsWhole(events[0]), FirstOrder), Is.EqualTo((true, rest + events[0].Width + 0.25f)).Within(0.01));

        Strip.StepOut(events[1], isOut: true, isLostAtMidnight: false);
        Strip.StepOut(events[2], isOut: true, isLostAtMidnight: true);
        await Rest(1);
        // Three want to be out but two have room. The third is lost at midnight, so it takes the
        // place of the second, though it asked later; the second stays hidden and is the one the
        // pull counts.
        Assert.That((events.ConvertAll(Strip.IsWhole), Strip.Pull.Count), Is.EqualTo((new List<bool> { true, false, true }, 1)));
        await Player.Drag(0.2, Player.PlaceOf(Strip.Object), Player.PlaceOf(Strip.Object) - new Vector2(300, 0));
        await Rest(1);
        Assert.That(events.ConvertAll(Strip.IsWhole), Is.EqualTo([true, false, true]), "they never scroll out");

        // When nothing asks to be out, the row has to return to the place measured with no entry
        // out, and the pull has to count none.
        foreach (var entry in events)
            Strip.StepOut(entry, isOut: false, isLostAtMidnight: false);
        await Strip.ScrollTo(Strip.TaskListElements[0]);
        await Rest(1);
        Assert.That((events.Exists(Strip.IsWhole), FirstOrder, Strip.Pull.Count), Is.EqualTo((false, rest, 0)).Within(0.01));
        AssertTidyRow();
    });

    /// <summary>
    /// Landing is where gains fly to. While the flowers are out of view it is the pull's position,
    /// even if another event's entry stands out in front; once they are in view it is a place of
    /// their own.
    /// </summary>
    [Test]
    public void WhatAnEventGainsLandsInThePullAlsoWhenOnlyAnotherCardCoversIt() => Run.Play(async () =>
    {
        TrialFeatures.StartBakeOff();
        await TrialFlowers.StartAndGreet();
        CurrencyFarmingEventDataManager.ApplyCurrency(1);
        await OpenWithAll();
        var flowers = Orders.CurrencyFarmingEventTaskElement!;
        Strip.StepOut(Strip.Items.First(entry => entry != flowers), isOut: true, isLostAtMidnight: false);
        await Rest(1);
        Assert.That((Strip.IsInView(flowers), flowers.Landing), Is.EqualTo((false, Strip.Pull.Position)));
        await Strip.ShowEvents();
        Assert.That((Strip.IsInView(flowers), flowers.Landing == Strip.Pull.Position), Is.EqualTo((true, false)));
    });

    [Test]
    public void AFullWindowBoxComesForwardToPay() => Run.Play(async () =>
    {
        TrialFeatures.StartBakeOff();
        await TrialFlowers.StartAndGreet();
        CurrencyFarmingEventDataManager.ApplyCurrency(1);
        await OpenWithAll();
        // The coins are noted before the payment, so the check below sees only what the box adds.
        var (flowers, coins) = (Orders.CurrencyFarmingEventTaskElement!, Coins);
        Assert.That((Strip.IsInView(flowers), flowers.Landing), Is.EqualTo((false, Strip.Pull.Position)));

        // This comes on top of the unit applied above, so the next checkpoint is reached and its
        // reward falls due.
        CurrencyFarmingEventDataManager.ApplyCurrency(CurrencyFarmingEventDataManager.NextCheckpoint!.CurrencyAmount);
        // The test makes both calls itself, start before completion, in place of currency flying
        // in. The entry then comes forward and pays 30 coins, and later goes back out of view.
        flowers.OnApplyAnimationStarted();
        flowers.OnApplyAnimationCompleted(1);
        await Rest(1.2);
        Assert.That((Strip.IsWhole(flowers), Coins - coins), Is.EqualTo((true, 30)));
        await Rest(5);
        Assert.That((Strip.IsInView(flowers), flowers.IsRewardCollectingInProgress), Is.EqualTo((false, false)));
    });

    [Test]
    public void TheLampBurnsUntilSheHasLookedAlsoAtTheNextOpening() => Run.Play(async () =>
    {
        // The daily challenge is set up before the page opens; its unlocking further down is what
        // lights the lamp.
        Meta.DailyChallengeDataManager.Init();
        await OpenWithAll();
        Assert.That(IsLampLit, Is.False);
        TrialFeatures.Unlock(FeatureNames.DailyTasks);
        await Rest(1);
        Assert.That(IsLampLit);
        // Reopening alone does not count as looking, so the lamp is still lit on the new page.
        Reopen();
        await Rest(1);
        Assert.That(IsLampLit);

        await Strip.ShowEvents();
        await Rest(1);
        Reopen();
        await Rest(1);
        // The lamp stays out although entries are still hidden, so it tells of news and not merely
        // of something behind the pull.
        Assert.That((IsLampLit, Strip.HasHidden), Is.EqualTo((false, true)));
        Player.SetDate(Clock.UtcNow.AddDays(1));
        await Rest();
        Assert.That(IsLampLit, "another day's challenge");
    });

    [Test]
    public void AReadyOrderIsCollectedByATapAnywhereOnItsCard() => Run.Play(async () =>
    {
        var task = Add("c1 p1");
        await Open("c1 p1");
        await Rest(1);
        // The tap goes to a token cell on the card and not to the collect button, and still
        // collects.
        await Player.Tap(Player.PlaceOf(Card("c1 p1").Cells[0].Object));
        await Rest();
        // The 10 coins show that the order has paid, no message box has opened, and the ids still
        // shown are those of the cards in the strip.
        Assert.That((Coins, BaseMessageBox.Top == null, Shown), Is.EqualTo((10, true, Strip.TaskListElements.Select(static card => card.Data.Id))));
        Assert.That(Shown, Does.Not.Contain(task.Id));
    });
}
