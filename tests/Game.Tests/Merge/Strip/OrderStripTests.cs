/*
 * Exercises the row of order cards over the board: its sorting, scrolling, collecting, lessons and
 * fireworks. A test registers orders with Add, opens a board from strings of tokens, then acts
 * through Player or directly on Strip and Board.Grid. Rest lets the running game finish its
 * animations, or stops halfway through one when it is given a short time. Results are read back as
 * card ids from left to right, container positions, coins and the tokens left in a row. Orders
 * added after the board is open need RefreshTasksList before their cards appear.
 */
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Trials.TrialOrders;

namespace Lumora.Tests;

public sealed class OrderStripTests : StripTest
{
    [Test]
    public void CardsAreSortedByProgressAndWhatIsThereIsTicked() => Run.Play(async () =>
    {
        // The expected order follows from the shares present: p1 is complete, "p1 p2" has one of
        // two, "c1 c1 c2" one of three, and the a-orders none. Among those a7 leads because it
        // pays stars, and a5 and a6 keep the order in which they were added.
        Add("a5");
        Add("a6");
        Add("a7", Pays(2, Currency.Stars));
        Add("c1 c1 c2");
        Add("p1 p2");
        Add("p1");
        await Open("c1 p1 (c2) [p2] a1");

        Assert.That(Shown, Is.EqualTo(["p1", "p1 p2", "c1 c1 c2", "a7", "a5", "a6"]));
        // One c1 lies on the board, so it ticks just one of the two c1 targets. The c2 in round
        // brackets does not tick the third.
        Assert.That(Card("c1 c1 c2").Cells.Select(static c => c.IsChecked), Is.EqualTo([true, false, false]));
        // The holders come in the order of the row string. The bracketed c2 and p2 are wanted by
        // orders, yet are not marked as quest items, and a1 is wanted by nobody.
        Assert.That(Board.Grid.Holders.Select(static h => h.IsQuestItem), Is.EqualTo([true, true, false, false, false]));
        AssertTidyRow();
    });

    /// <summary>
    /// A shift of 2 widens the gap at the far end from 1 to 2, as the last part of the test checks.
    /// The middle of the visible row moves by half of that extra unit, which gives -0.5.
    /// </summary>
    [TestCase(0, 0)]
    [TestCase(2, -0.5f)]
    public void TheRowScrollsToAnEntryAsFarAsItGoesAndStaysThere(int shift, float middle) => Run.Play(async () =>
    {
        for (var level = 1; level < 9; level++)
            Add($"a{level}");
        await Open("c1 c1");
        Strip.ShiftTo(shift);
        await Strip.ScrollTo(Card("a4"));
        Assert.That(Strip.Container.LocalPosition.X, Is.EqualTo(middle - Card("a4").LocalPosition.X).Within(0.001));
        // This merges the two c1 into a c2 that no order wants. The board changes while the row is
        // scrolled, and the scroll position must survive it.
        await Player.DragCell((0, 0), (1, 0));
        await Rest();
        Assert.That(Strip.Container.LocalPosition.X, Is.EqualTo(middle - Card("a4").LocalPosition.X).Within(0.001), "no sort brings it back");

        // The last card cannot be centred, because the row stops once its right edge is Max(1,
        // shift) short of the strip's edge: 1 for no shift, 2 for a shift of 2. The first card
        // stops likewise at container position 0.
        await Strip.ScrollTo(Strip.Items[^1]);
        Assert.That(Strip.Container.LocalPosition.X + Strip.Items[^1].MaxX, Is.EqualTo(Strip.MaxX - Math.Max(1, shift)).Within(0.001));
        await Strip.ScrollTo(Strip.Items[0]);
        Assert.That(Strip.Container.LocalPosition.X, Is.Zero.Within(0.001));
    });

    [Test]
    public void ASortDoesNotEndADrag() => Run.Play(async () =>
    {
        for (var level = 1; level < 9; level++)
            Add($"a{level}");
        await Open("c1");
        var from = Player.PlaceOf(Card("a3").Object);
        // The drag is started but not awaited yet, so that the sort 0.3 seconds later begins while
        // the finger is still down. Awaiting it here would put the sort after the drag and test
        // nothing.
        var drag = Player.Drag(2, from, from - new Vector2(300, 0));
        await Rest(0.3);
        Strip.Sort(withAnimation: true).Forget();
        await drag;
        // Had the sort ended the drag, the row would have moved only as far as the finger got in
        // the first 0.3 of the 2 seconds.
        Assert.That(Strip.Container.LocalPosition.X, Is.LessThan(-2));
    });

    [TestCase(false)]
    [TestCase(true)]
    public void AFlickHardlyLeavesTheEndOfTheRow(bool isSorting) => Run.Play(async () =>
    {
        for (var level = 1; level < 9; level++)
            Add($"a{level}");
        // The c2 order becomes ready when the two c1 merge, and that is what starts the sort in
        // the second case.
        Add("c2");
        await Open("c1 c1");
        // The limit is read before scrolling and sorting, so the frames below are measured against
        // a fixed number.
        var end = Strip.ContainerMinPosition;
        await Strip.ScrollTo(Strip.Items[^1]);
        if (isSorting)
            await Player.DragCell((0, 0), (1, 0));
        var from = Player.PlaceOf(Strip.Object);
        await Player.Drag(0.1, from, from - new Vector2(400, 0));
        // Guards the setup: the flick has to end while the sort is still running, or the two cases
        // would test the same thing.
        Assert.That(Strip.UpdateElementsInProgress, Is.EqualTo(isSorting));
        // The overshoot is checked in 30 successive frames, since looking only at the final
        // position would miss a row that flies far out and springs back.
        for (var frame = 0; frame < 30; frame++)
        {
            Assert.That(Strip.Container.LocalPosition.X, Is.GreaterThan(end - 4));
            await Wait.NextFrame(Game.Running);
        }
    });

    [Test]
    public void TheLastTokenBringsItsCardToTheFrontAndLosingItTurnsItBack() => Run.Play(async () =>
    {
        foreach (var targets in (string[])["a5", "a6", "a7", "a8", "p8", "c2"])
            Add(targets);
        await Open("c1 c1");
        // The c2 card was added last and stands at the far end, so it is scrolled into view before
        // the merge that completes it.
        await Strip.ScrollTo(Card("c2"));
        await Player.DragCell((0, 0), (1, 0));
        // After 0.2 seconds the sort is halfway: the finished card is enlarged and has a lower Z,
        // which puts it in front, while the others are shrunk. AssertTidyRow further down needs
        // scales of exactly 1, so it can only follow the long rest.
        await Rest(0.2);
        Assert.That(Card("c2").Scale.X, Is.GreaterThan(1));
        Assert.That(Card("a5").Scale.X, Is.LessThan(1));
        Assert.That(Card("c2").Position.Z, Is.LessThan(Card("a5").Position.Z));

        await Rest();
        Assert.That(Shown.First(), Is.EqualTo("c2"));
        Assert.That(Player.Find("Deliver"), Is.Not.Null);
        Assert.That(Board.At(1, 0).IsQuestItem);
        AssertTidyRow();

        // The token is taken straight from the grid, without a player's move. The card must notice
        // the loss, drop its completed state and take its Deliver button away.
        Board.Grid.Remove(Board.At(1, 0));
        await Rest();
        Assert.That(Card("c2").IsCompleted, Is.False);
        Assert.That(Player.Find("Deliver"), Is.Null);
    });

    [Test]
    public void ChangesDuringASortAreMadeUpForByOneMore() => Run.Play(async () =>
    {
        Add("a5");
        Add("c2");
        Add("p2");
        await Open("c1");
        var sorts = 0;
        Strip.ShiftTo(2);
        // This c2 completes an order and starts the first sort. The handler is attached 0.1
        // seconds later, so that sort is not counted.
        Board.Grid.Spawn(1, 0, TokensConfig.GetConfig(TokenType.CoffeeToGo, 2), false);
        await Rest(0.1);
        Strip.UpdateStateStarted += () => sorts++;
        // Three pies arrive while the sort runs, though one alone would complete p2. The three
        // changes must be gathered into a single further sort, hence a count of 1 and not 3 or 0.
        for (var i = 2; i < 5; i++)
            Board.Grid.Spawn(i, 0, TokensConfig.GetConfig(TokenType.Pie, 2), false);
        await Rest();

        Assert.That(sorts, Is.EqualTo(1));
        Assert.That(Shown, Is.EqualTo(["c2", "p2", "a5"]));
        // The shift given before the sorts has to outlast them.
        Assert.That(Strip.LocalPosition.X, Is.EqualTo(2));
    });

    [TestCase(true)]
    [TestCase(false)]
    public void FingerAndWheelScrollTheStripUnlessALessonForbidsIt(bool isEnabled) => Run.Play(async () =>
    {
        for (var level = 1; level < 9; level++)
            Add($"a{level}");
        await Open("c1");
        Orders.SetScrollEnabled(isEnabled);
        // The finger goes down on a cell inside a card, not on the empty row, so the cell must let
        // the drag through to the strip.
        var from = Player.PlaceOf(Card("a3").Cells[0].Object);
        await Player.Drag(0.3, from, from - new Vector2(300, 0));
        Assert.That(Strip.Container.LocalPosition.X, isEnabled ? Is.LessThan(-2) : Is.EqualTo(0).Within(0.001));
        await Rest();
        // The position is taken after a rest, when the row has stopped gliding, so that the
        // wheel's own share can be measured.
        var place = Strip.Container.LocalPosition.X;
        await Player.Scroll(from, -1);
        Assert.That(Strip.Container.LocalPosition.X, isEnabled ? Is.LessThan(place - 0.5f) : Is.EqualTo(0).Within(0.001));
    });

    [Test]
    public void WhatALessonShowsStaysInViewWhenAnOrderBecomesReady() => Run.Play(async () =>
    {
        foreach (var targets in (string[])["a5", "a6", "a7", "a8", "p7", "p8", "c2"])
            Add(targets);
        await Open("c1 c1");
        // The merge makes c2 ready and starts the sort before the lesson begins. The lesson's
        // scroll to p8 therefore meets a sort in progress, which must still put c2 first without
        // moving p8 out of view.
        await Player.DragCell((0, 0), (1, 0));
        TrialLessons.Begin(TutorialId.MergeDailyTask);
        await Strip.ScrollTo(Card("p8"));
        await Rest();
        Assert.That((Shown.First(), Strip.IsInView(Card("p8"))), Is.EqualTo(("c2", true)));
    });

    [Test]
    public void WhatALessonHasLitAnswersATapDuringASort() => Run.Play(async () =>
    {
        for (var level = 1; level < 9; level++)
            Add($"a{level}");
        await Open("c1");
        TrialLessons.Begin(TutorialId.MergeDailyTask);
        // The lit card has to react to a finger although the animated sort starts right after. The
        // container position of 0 shows that neither the hold nor the sort has moved the row.
        TutorialHighLight.Highlight(Card("a1"));
        Strip.Sort(withAnimation: true).Forget();
        await Player.Hold(Player.PlaceOf(Card("a1").Cells[0].Object), 0.2);
        await Rest(1);
        Assert.That((BaseMessageBox.Top is TokenInfoMessageBox, Strip.Container.LocalPosition.X), Is.EqualTo((true, 0)));
    });

    [Test]
    public void AReadyOrderIsCollectedByItsButtonAndItsCellsShowTheirChains() => Run.Play(async () =>
    {
        var task = Add("c1 p1");
        await Open("c1 p1");
        await Rest(1);
        await Player.Tap(Player.PlaceOf(Card("c1 p1").Cells[1].Object));
        await Rest(1);
        // The second cell stands for the pie, so the box must show a pie. Zero coins prove that a
        // tap on a cell of a ready order does not collect it.
        Assert.That((BaseMessageBox.Top is TokenInfoMessageBox { ViewParam.Type: TokenType.Pie }, Coins), Is.EqualTo((true, 0)));
        // The box is closed first, so that the button of the card can be reached.
        BaseMessageBox.CloseLast();
        await Rest(1);
        await Player.Collect(task);
        await Rest();
        Assert.That(Coins, Is.EqualTo(10));
    });

    [Test]
    public void CardsFollowTheGeneratorAndComeFromThePool() => Run.Play(async () =>
    {
        Add("a1");
        Add("a2 a3 a4");
        Add("a5");
        await Open("c1");
        var cards = Strip.TaskListElements;
        var heard = new List<string>();
        Orders.TaskRemoved += task => heard.Add($"-{task.Id}");
        Orders.StaticTaskAdded += task => heard.Add($"+{task.Id}");

        Generator.RemoveSlot("a1");
        Generator.RemoveSlot("a2 a3 a4");
        await Rest();
        // The person is given as the bare number 99, and the order must still get a card.
        Add("p1", person: (TaskPerson)99);
        await Orders.RefreshTasksList();

        // The refresh reports p1 alone; a5, which was already known, is not announced again.
        Assert.That(heard, Is.EqualTo(["-a1", "-a2 a3 a4", "+p1"]));
        Assert.That(Shown, Is.EqualTo(["a5", "p1"]));
        // `cards` was read before p1 existed. Finding p1's card in it means that a card of a
        // removed order was used again.
        Assert.That(cards, Does.Contain(Card("p1")));
        AssertTidyRow();
    });

    [Test]
    public void ClosingInTheMiddleOfAnythingLeavesEveryOrderOnceWithALiveButton() => Run.Play(async () =>
    {
        Add("a5");
        var task = Add("c2");
        await Open("c1 c1");
        await Player.DragCell((0, 0), (1, 0));
        // The rests grow from 0 to 0.5 seconds, so the page closes at six different moments of the
        // sort and of the opening that follows.
        for (var i = 0; i < 6; i++)
        {
            await Rest(0.1 * i);
            Reopen();
        }
        Assert.That(Shown, Is.EqualTo(["c2", "a5"]));
        // Collecting proves that the button still works after the reopenings, and 10 coins that it
        // pays once.
        await Player.Collect(task);
        await Rest();
        Assert.That(Coins, Is.EqualTo(10));
        Assert.That(Shown, Is.EqualTo(["a5"]));
        AssertTidyRow();
    });

    /// <summary>
    /// Amounts up to 9999 are written in full, while 12345 is shortened to +12k. An extra reward
    /// widens a card of two targets and changes its back, but a card of three keeps its big size
    /// and the plain back.
    /// </summary>
    [TestCase("c1", 9999, false, "+9999", "card", TaskListElement.SmallSizeX)]
    [TestCase("c1", 12_345, false, "+12k", "card", TaskListElement.SmallSizeX)]
    [TestCase("c1 c2", 310, true, "+310", "card_rich", TaskListElement.SmallSizeX + 0.293783f)]
    [TestCase("c1 c2 c3", 310, true, "+310", "card", TaskListElement.BigSizeX)]
    public void ACardIsLaidOutByItsOrder(string targets, int amount, bool hasExtra, string text, string back, float width) => Run.Play(async () =>
    {
        Add(targets, Pays(amount, Currency.Bucks), hasExtra ? Pays(1, "p1") : null);
        await Open("a1");
        await Player.See(text);
        Assert.That(Card(targets).Width, Is.EqualTo(width).Within(0.001));
        Assert.That(Card(targets).GetBelow<Image>()!.Sprite, Is.SameAs(Resources.Load<Sprite>($"Merge/Orders/{back}")));
    });

    [Test]
    public void FireworksLowerOrTickOffOnlyWhatIsMissing() => Run.Play(async () =>
    {
        var task = Add("c2 p1 a3");
        await Open("c2 a1");
        var card = Strip.GetValidElement(TokenType.LevelDownFirework)!;
        // The loop ends when no missing target can be lowered further. The a3 drops by 5 but stops
        // at level 1, p1 is there already, and c2 is left alone because the board has it.
        while (card.GetCellForFirework(TokenType.LevelDownFirework) is { } cell)
            card.ApplyBooster(TokenType.LevelDownFirework, cell, 5);
        Assert.That(task.Targets.Select(static t => t.Level), Is.EqualTo([2, 1, 1]));
        Assert.That(Strip.GetValidElement(TokenType.LevelDownFirework), Is.Null);

        // After the lowering, a1 is on the board and only p1 is missing. The checkmark stands in
        // for that pie, so collecting takes c2 and a1 and leaves the row empty.
        card.ApplyBooster(TokenType.CheckmarkFirework, card.GetCellForFirework(TokenType.CheckmarkFirework)!, 0);
        await Player.Collect(task);
        await Rest();
        Assert.That((Coins, Board.Row(0)), Is.EqualTo((10, "")));
    });

    [Test]
    public void FireworksLowerNoOrderToWhatNoGeneratorMakes() => Run.Play(async () =>
    {
        Add("Toast5");
        await Open("c2");
        var card = Strip.GetValidElement(TokenType.LevelDownFirework)!;
        card.ApplyBooster(TokenType.LevelDownFirework, card.GetCellForFirework(TokenType.LevelDownFirework)!, 1);
        Assert.That(card.Data.Targets.Single().Level, Is.EqualTo(4));
        // A power of 100 stops at level 2 here, not at 1 as for the bags above, and then no cell
        // is offered any more.
        card.ApplyBooster(TokenType.LevelDownFirework, card.GetCellForFirework(TokenType.LevelDownFirework)!, 100);
        Assert.That((card.Data.Targets.Single().Level, card.GetCellForFirework(TokenType.LevelDownFirework)), Is.EqualTo((2, (TaskCell?)null)), "no toaster makes a slice");
    });

    [Test]
    public void AWantedTokenShowsItsSaleUntilItIsThereAndAnswersATap() => Run.Play(async () =>
    {
        TrialTooltips.PutOnSale(TokenType.Pie, 4, gems: 2, stock: 1);
        Add("c1 p4");
        await Open("c1");
        var cells = Card("c1 p4").Cells;
        // The c1 is on the board, so its cell carries no tag. Only the missing pie shows one, and
        // a tag counts only while its object is active.
        Assert.That(cells.Select(static c => c.AllBelow<Image>().Exists(static i => i.Name == "SaleTag" && i.Object.ActiveSelf)), Is.EqualTo([false, true]));
        await Player.Tap(Player.PlaceOf(cells[1].Object));
        await Rest(1);
        Assert.That(BaseMessageBox.Top is TokenInfoMessageBox { ViewParam: { Type: TokenType.Pie, Level: 4 } });
    });

    [Test]
    public void AWantedTokenOutsideTheStripIsTickedAndAnswersATap() => Run.Play(async () =>
    {
        await Open("c1");
        // This element has no card or strip around it, so the test itself does what a card would:
        // Init, then the ticked state, then the showing.
        var item = Resources.Load<SceneObject>("Trials/Board/WantedToken")!.Copy().Get<TaskItemElement>()!;
        item.Init(new() { TokenType = TokenType.Pie, Level = 4 });
        item.UpdateState(true);
        await item.DoShow();
        await Player.See("Done/Check");
        await Player.Tap(Player.PlaceOf(item.Object));
        await Rest(1);
        Assert.That(BaseMessageBox.Top is TokenInfoMessageBox { ViewParam: { Type: TokenType.Pie, Level: 4 } });
    });

    [Test]
    public void OnlyARefreshThatChangesSomethingIsReported() => Run.Play(async () =>
    {
        await Open("c1");
        await Orders.RefreshTasksList();
        // Forcing k1 complete leaves it in the reported name, while the list of needed parents has
        // just two entries.
        Add("c2 p1 a1 k1").Targets[3].IsForceCompleted = true;
        await Orders.RefreshTasksList();
        await Orders.RefreshTasksList();

        // Single fails on no report as well as on two. It thus covers both the refresh of an empty
        // list before the order and the repeated one after it.
        var report = Online.PKBridgeManager.Instance.Native.Reports.InMemory.Single(static r => r.ToJson().Contains("task_available"));
        Assert.That(report.Arguments.Select(static a => a.Value),
            Does.Contain("""{"tasks":[{"name":"c2 p1 a1 k1","parent_needed":["CoffeeMachine","Purse"],"task_type":"Regular"}]}"""));
    });

    [Test]
    public void AnOrderWhosePictureIsMissingCanBeCollected() => Run.Play(async () =>
    {
        var task = Add("p1");
        // The level is raised after Add, so the order keeps the id p1 but wants a pie of level 40.
        // No error is expected in the log, so TearDown fails the test if one is written.
        task.Targets[0].Level = 40;
        await Open("c1");
        Board.Grid.SpawnToken(new() { Type = TokenType.Pie, Level = 40, I = 1 });
        await Player.Collect(task);
        await Rest();
        Assert.That((Coins, Board.Row(0)), Is.EqualTo((10, "c1")));
    });

    [Test]
    public void AnEventBoardHasItsOwnStripJudgedByItsOwnTokens() => Run.Play(async () =>
    {
        Add("c1");
        await Open("p8");
        Board.ReleaseGame();
        (GameService.EventBoardSettings, GameService.EventBoardId) = (BoardSettings.Main, "Picnic");
        GameService.TryCreateGameContainer("Picnic", true)!.MergeDataManager.SaveField([new() { Type = TokenType.Pie, Level = 7 }]);
        // The container is switched before the next orders are added, so p8 and p7 belong to the
        // event. The c1 order of the main board must not turn up in its strip.
        GameService.SetCurrentGameContainer("Picnic");
        Add("p8");
        Add("p7");
        Board = Resources.Load<SceneObject>("Trials/Board/EventBoard")!.Copy().Get<GameController>()!;
        Board.OpenAsPageDoes();

        // The event's field holds a level 7 pie, which completes p7 and puts it first. The p8
        // lying on the main board must not complete the other order.
        Assert.That(Strip.TaskListElements.Select(static c => (c.Data.Id, c.IsCompleted)), Is.EqualTo([("p7", true), ("p8", false)]));
    });
}
