/*
 * Plays pointer gestures on an open board and checks what they do to the tokens, the events, the
 * sounds and the save. Tap and Drag make whole gestures, while Point sends single phases where a
 * test has to look or interfere between them. Boards are written and read back as rows of text, so
 * most results are one comparison of strings. Many tests then let time pass and call AssertAtRest,
 * because holders are pooled and a leftover offset or scale would show on a later token.
 */
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>
/// In the rows, c is CoffeeToGo and p is Pie, followed by the level; a dot is an empty cell, round
/// brackets a locked token and square brackets a boxed one. Empty cells at the end of a row are
/// left out.
/// </summary>
public class GestureTests : BoardTest
{
    /// <summary>
    /// The side of a cell in world units; dividing a distance by it gives columns, the unit that
    /// Point takes.
    /// </summary>
    private const float Cell = 2.04f;

    /// <summary>
    /// A token moves to an empty cell, merges with its equal, also a locked one, and swaps with a
    /// different one. Two of the top level do not merge, a locked partner of another level and any
    /// box send it home, and a locked token cannot be picked up.
    /// </summary>
    [TestCase("c1 . p1", 1, ". c1 p1")]
    [TestCase("c1 c1", 1, ". c2")]
    [TestCase("c1 (c1)", 1, ". c2")]
    [TestCase("c1 c2", 1, "c2 c1")]
    [TestCase("c8 c8 p1", 1, "c8 c8 p1")]
    [TestCase("c1 (c2)", 1, "c1 (c2)")]
    [TestCase("c1 [c1]", 1, "c1 [c1]")]
    [TestCase("(c1) c1", 1, "(c1) c1")]
    [TestCase(". c1", -1, ". c1")]
    public void ADropMovesMergesSwapsOrGoesHomeAndIsSaved(string before, int onto, string after)
    {
        Open(before);
        // A target of -1 picks up the token in column 1 and lets it go above the first row, off
        // the board.
        Drag((onto < 0 ? 1 : 0, 0), onto < 0 ? (1, -1) : (onto, 0));
        Assert.That(Board.Row(0), Is.EqualTo(after));
        Pass(2.1);
        foreach (var holder in Grid.Holders)
            AssertAtRest(holder);

        // Reads the row back from the save, which catches a drop that changed just the view.
        RestartAndOpen();
        Assert.That(Board.Row(0), Is.EqualTo(after));
    }

    /// <summary>
    /// Eight empty rows put the two tokens in rows 8 and 9. Row 9 is out of view, so it can be
    /// neither selected nor dropped on, though its cell exists.
    /// </summary>
    [Test]
    public void TheRowsOutOfViewTakeNoDropAndNoTouch()
    {
        Open([.. Enumerable.Repeat(".", 8), "c1", "c1"]);
        Tap(0, 9);
        Assert.That(Board.SelectedToken, Is.Null);
        Drag((0, 8), (0, 9));
        Assert.That((Board.Row(8), Board.Row(9)), Is.EqualTo(("c1", "c1")));
    }

    /// <summary>
    /// A locked token cannot be dragged, yet it holds the board still like a free one; a box lets
    /// the finger scroll like an empty cell.
    /// </summary>
    [TestCase("c1", false)]
    [TestCase("[c1]", true)]
    [TestCase("(c1)", false)]
    [TestCase(".", true)]
    public void AFingerScrollsTheBoardUnlessItComesDownOnAThing(string under, bool scrolls)
    {
        Open(".", ".", ".", ".", under);
        Drag((0, 4), (0, 1));
        Assert.That(Grid.ListView.ContainerNormalizedPosition > 0.1, Is.EqualTo(scrolls));
    }

    /// <summary>
    /// The flight ends between 0.65 and 0.75 s. Before that the press takes hold of nothing, but it
    /// must not scroll the board either, hence the position of 0 in all cases.
    /// </summary>
    [TestCase(0.1, false)]
    [TestCase(0.65, false)]
    [TestCase(0.75, true)]
    public void AFreshThingIsGrabbedWhenItHasLanded(double after, bool isMerged)
    {
        Open(".", ".", ".", ".", "c1");
        var landings = 0;
        Grid.Spawned += _ => landings++;
        Grid.Spawn(2, 4, TokensConfig.GetConfig(TokenType.CoffeeToGo, 1)!, Grid.Cells[6, 8].Transform.Position, fromParent: true);
        Pass(after);
        Drag((2, 4), (0, 4));
        Assert.That((Board.Row(4), Grid.ListView.ContainerNormalizedPosition), Is.EqualTo((isMerged ? "c2" : "c1 . c1", 0)));
        Pass(1);
        // The landing is told once, also when a press came during the flight.
        Assert.That(landings, Is.EqualTo(1));
        foreach (var holder in Grid.Holders)
            AssertAtRest(holder);
    }

    /// <summary>
    /// The pairs give a column and the clicks counted so far. Going to another token, or through
    /// the empty column 5, breaks the row of taps, so coming back first selects again and adds no
    /// click.
    /// </summary>
    [Test]
    public void OnlyASecondTapInARowReachesTheToken()
    {
        Open("c1 p1");
        var clicks = 0;
        Board.ClickEventSender.Subscribe(Listener<WrapperGameSender>(() => clicks++));
        foreach (var (column, expected) in ((int, int)[])[(0, 0), (0, 1), (0, 2), (1, 2), (0, 2), (5, 2), (0, 2), (0, 3)])
        {
            Tap(column, 0);
            Assert.That((clicks, Board.SelectedToken), Is.EqualTo((expected, Grid.Cells[column, 0].TokenWrapper)));
            Assert.That(Scene.FindAll<TokenSelector>().Count(), Is.EqualTo(column == 5 ? 0 : 1));
        }
        Board.SetClickEnabled(false);
        Tap(0, 0);
        Assert.That(clicks, Is.EqualTo(3));
    }

    /// <summary>
    /// Starting at 0.4 columns, both slips cross the edge at 0.5: 0.55 units end at about 0.67 and
    /// 0.65 units at about 0.72. So distance decides, not the cell: the limit lies between the two.
    /// The shorter one is told as a click and a drop on its own cell 0.
    /// </summary>
    [TestCase(0.55f, "c1 c1", "Down Click Drop0 Up")]
    [TestCase(0.65f, ". c2", "Down DragTrue Enter1 DragFalse Drop1")]
    public void APressThatSlipsOverTheEdgeIsATapUntilItHasGoneFarEnough(float way, string after, string events)
    {
        Open("c1 c1");
        var heard = new List<string>();
        TokenWrapper.Down += _ => heard.Add("Down");
        TokenWrapper.Click += _ => heard.Add("Click");
        TokenWrapper.DragStateChanged += (_, on) => heard.Add($"Drag{on}");
        TokenWrapper.HoverEnter += (_, cell) => heard.Add($"Enter{cell.I}");
        TokenWrapper.DroppedOver += (_, cell) => heard.Add($"Drop{cell!.I}");
        TokenWrapper.Up += _ => heard.Add("Up");

        Point(PointerPhase.Down, 0.4f, 0);
        Point(PointerPhase.Moved, 0.4f + way / Cell, 0);
        Point(PointerPhase.Up, 0.4f + way / Cell, 0);
        Assert.That((Board.Row(0), string.Join(' ', heard)), Is.EqualTo((after, events)));
        Assert.That(Heard(Sounds.Merge.m_obj_drop), Is.False);
    }

    [Test]
    public void ADraggedTokenTrailsTheFingerAndLightsItsPartnerUp()
    {
        Open("c1 . c1 c8 c8");
        var (view, partner) = (Board.At(0, 0).Token.Transform, Board.At(2, 0));
        Point(PointerPhase.Down, 0, 0);
        Point(PointerPhase.Moved, 2, 0);
        var behind = partner.Position.X - view.Position.X;
        // One step closes half of the gap between token and finger.
        Run.Step();
        Assert.That(partner.Position.X - view.Position.X, Is.EqualTo(behind / 2).Within(0.02));
        Pass(0.6);
        // The partner under the finger grows to 1.1 and gets a glow once the token has hovered for
        // a while.
        Assert.That((partner.Container.LocalScale.X, partner.GetBelow<PoolableVfxWithGlow>() != null), Is.EqualTo((1.1f, true)));

        // Going back to the own cell must undo the hint, down to the last effect.
        Point(PointerPhase.Moved, 0, 0);
        Point(PointerPhase.Up, 0, 0);
        Pass(3.1);
        AssertAtRest(partner);
        Assert.That(Scene.FindAll<PoolableVfxWithGlow>(), Is.Empty);

        Point(PointerPhase.Down, 3, 0);
        Point(PointerPhase.Moved, 4, 0);
        // Top level tokens have nothing to become, so hovering gives a text and no hint.
        Assert.That(Labels, Is.EqualTo([Texts.Page.Merge.MaxLevel]));
        Assert.That(Board.At(4, 0).IsUpgradeHintShown, Is.False);
    }

    /// <summary>
    /// Covers a resting press and a drag already over its partner. The transition ends the press,
    /// so the later Up finds nothing to finish: no tap for the first and no merge for the second.
    /// </summary>
    [TestCase(0)]
    [TestCase(1)]
    public void ACancelledPressNeitherTapsNorDrops(int over)
    {
        Open("c1 c1");
        var taps = 0;
        TokenWrapper.Click += _ => taps++;
        Point(PointerPhase.Down, 0, 0);
        Point(PointerPhase.Moved, over, 0);
        InputManager.OnTransitionStart();
        Point(PointerPhase.Up, over, 0);
        Pass(2.1);
        Assert.That((taps, Board.Row(0)), Is.EqualTo((0, "c1 c1")));
        AssertAtRest(Board.At(0, 0));
        AssertAtRest(Board.At(1, 0));
    }

    /// <summary>
    /// A tap also ends in a drop on its own cell. Here the click handler releases the holder and
    /// spawns a pie, which gets the same holder from the pool, so the rest of the tap would now hit
    /// the pie. No drop and no selection show that it is cut off.
    /// </summary>
    [Test]
    public void TheRestOfAPressDoesNotReachTheNextTokenOfItsHolder()
    {
        Open("c1");
        var (tapped, drops, clicks) = (Board.At(0, 0), 0, 0);
        Tap(0, 0);
        Board.ClickEventSender.Subscribe(Listener<WrapperGameSender>(() =>
        {
            clicks++;
            Grid.Release(Board.At(0, 0));
            Grid.Spawn(3, 0, TokensConfig.GetConfig(TokenType.Pie, 1), false);
        }));
        Board.BeforeTokenDrop += (_, _) => drops++;
        Tap(0, 0);
        Assert.That((Board.At(3, 0), Board.Row(0), drops, Board.SelectedToken), Is.EqualTo((tapped, ". . . p1", 0, (TokenWrapper?)null)));

        Tap(3, 0);
        Assert.That(clicks, Is.EqualTo(1), "the first tap on the new token only selects it");
    }

    /// <summary>
    /// At 0.25 s the merge punch still has the token above 1.2. Dragging it away then and selecting
    /// another must not freeze that size.
    /// </summary>
    [Test]
    public void InterruptedPulsesAndPunchesLeaveNoWrongSize()
    {
        Open("c1 c1 p1");
        Drag((0, 0), (1, 0));
        Pass(0.25);
        Assert.That(Board.At(1, 0).Token.Transform.LocalScale.X, Is.GreaterThan(1.2));
        Drag((1, 0), (1, 1));
        Tap(2, 0);
        Pass(0.3);
        AssertAtRest(Board.At(1, 1));
    }

    /// <summary>
    /// A listener on DropEventSender replaces the merge: the steps from premerged to merged fall
    /// away, while before, pre, dropped and after come in both cases.
    /// </summary>
    [TestCase(false, "before pre premerged changed post grid merged dropped after")]
    [TestCase(true, "before pre taken dropped after")]
    public void ADropKeepsItsOrderAlsoWhenAListenerTakesIt(bool isTaken, string order)
    {
        Open("c1 c1");
        var heard = new List<string>();
        Board.BeforeTokenDrop += (_, _) => heard.Add("before");
        Board.PreDropEventSender.Subscribe(Listener<WrapperCellGameSender>(() => heard.Add("pre")));
        // Subscribed in this case alone, since its mere presence takes the drop away from the
        // board.
        if (isTaken)
            Board.DropEventSender.Subscribe(Listener<WrapperCellGameSender>(() => heard.Add("taken")));
        Board.PreMergedEventSender.Subscribe(Listener<WrapperWrapperGameSender>(() => heard.Add("premerged")));
        Board.PostStateChanged += () => heard.Add("changed");
        Board.PostUpdate += () => heard.Add("post");
        Grid.Merged += (_, _) => heard.Add("grid");
        Board.MergedEventSender.Subscribe(Listener<WrapperWrapperGameSender>(() => heard.Add("merged")));
        Board.PostTokenDropped += _ => heard.Add("dropped");
        Board.AfterTokenDrop += (_, _) => heard.Add("after");

        Drag((0, 0), (1, 0));
        Assert.That(string.Join(' ', heard), Is.EqualTo(order));
        Assert.That(Board.At(1, 0).IsUpgradeHintShown, Is.False);
    }

    /// <summary>
    /// Both merges make a level 4, so just the first is new. The sound goes by the level of the two
    /// merged tokens, 3, not by that of the result.
    /// </summary>
    [Test]
    public void OnlyTheFirstOfItsKindIsMarkedAsNewAndSoundsFollowTheLevel()
    {
        Open("c3 c3 c3 c3");
        var marks = new List<bool>();
        Board.MergedEventSender.Subscribe(new((_, param) => marks.Add(param is NewTokenGameEventParam)));
        Drag((0, 0), (1, 0));
        Drag((2, 0), (3, 0));
        Assert.That(marks, Is.EqualTo([true, false]));
        Assert.That((Heard(Sounds.Merge.merge_03), Heard(Sounds.Merge.merge_04)), Is.EqualTo((true, false)));
        Assert.That(Reported, Has.None.Contains("special_merge"));

        // Changes the loaded config in place, so that the next merge, of the two level 4 tokens,
        // makes a Consumable and is reported as special.
        Json.Overwrite(TokensConfig.GetConfig(TokenType.CoffeeToGo, 5)!, """{ "_category": "Consumable" }""");
        Drag((1, 0), (3, 0));
        Assert.That(Reported, Has.One.Contains("special_merge").And.One.Contains("CoffeeToGo"));
    }

    /// <summary>
    /// The first flag lets a listener that ran suppress the default, the second lets it stop the
    /// listeners after it. The token is locked, so the boxed listener stays out in every case.
    /// </summary>
    [TestCase(true, true, "first")]
    [TestCase(false, true, "first default")]
    [TestCase(false, false, "first last default")]
    [TestCase(true, false, "first last")]
    public void ABusRunsItsListenersByItsTwoRules(bool overrideDefault, bool overrideOther, string ran)
    {
        Open("(c1)");
        var (heard, bus) = (new List<string>(), new GameEventSender<WrapperGameSender>(overrideDefault, overrideOther));
        var last = Listener<WrapperGameSender>(() => heard.Add("last"));
        bus.SetDefaultBehaviour((_, _) => heard.Add("default"));
        bus.Subscribe(new ModifierTypeCheckListener<BoxedTokenModifier>((_, _) => heard.Add("boxed")));
        bus.Subscribe(new ModifierTypeCheckListener<LockedTokenModifier>((_, _) =>
        {
            heard.Add("first");
            // Unsubscribing during a call takes effect from the next one: where others may run,
            // last still runs in this call.
            bus.Unsubscribe(last);
        }));
        bus.Subscribe(last);

        bus.Invoke(new(Board.At(0, 0)));
        // Without a token neither type check matches and last is gone, which leaves the default
        // alone; that is the final word of each expected string.
        bus.Invoke(new(null!));
        Assert.That(string.Join(' ', heard), Is.EqualTo($"{ran} default"));
    }

    /// <summary>
    /// Merging raises several events, and looking at the file in each catches a write that a later
    /// one would hide. Two versions are allowed: before the merge and after it.
    /// </summary>
    [Test]
    public void OneMergeWritesTheBoardsFileOnce()
    {
        Open("c1 c1");
        Point(PointerPhase.Down, 0, 0);
        Point(PointerPhase.Moved, 1, 0);
        // Arrays are compared by reference here, so a second write counts even if its bytes are
        // the same, provided it stores a new array.
        var versions = new HashSet<byte[]>();
        void Look() => versions.Add(Files[Saved.RelativeFilePath]);
        Look();
        TokenSpriteElement.TokenLoadStarted += (_, _) => Look();
        TokenWrapper.Upgraded += _ => Look();
        Board.PostStateChanged += Look;
        Board.AfterTokenDrop += (_, _) => Look();
        Point(PointerPhase.Up, 1, 0);
        Pass(2);
        Look();
        Assert.That((Board.Row(0), versions.Count), Is.EqualTo((". c2", 2)));
    }

    /// <summary>
    /// The storage sits two cells above the token, which is row -2 for Drag. The token still has
    /// its data when DroppedIntoStorage is raised.
    /// </summary>
    [Test]
    public void ADropOnTheStorageIsNoDropOnTheBoard()
    {
        Open("c1");
        var storage = new SceneObject("Storage") { Layer = LayerHelper.Page };
        storage.Transform.Position = Board.At(0, 0).Position with { Z = 0 } + new Vector3(0, 2 * Cell, 0);
        storage.Add<BoxCollider2D>().Size = new(2);
        storage.Add<TrialStorage>();
        var heard = new List<string>();
        TokenWrapper.DroppedIntoStorage += holder => heard.Add($"stored {holder.TokenData.Type}");
        Board.BeforeTokenDrop += (_, _) => heard.Add("dropped");
        Drag((0, 0), (0, -2));
        Assert.That(heard, Is.EqualTo(["stored CoffeeToGo"]));
    }

    /// <summary>
    /// Both drags merge, but the observer was made before the reopening, so it has to be
    /// unsubscribed by then and logs the first alone.
    /// </summary>
    [Test]
    public void AnObserverWatchesForOneOpening()
    {
        Open("c1 c1 c1 c1");
        Board.CreateGameObserver<DropObserver>();
        Drag((0, 0), (1, 0));
        Reopen();
        Drag((2, 0), (3, 0));
        Assert.That(Run.Log.Count(e => e.Text == "observed"), Is.EqualTo(1));
    }

    /// <summary>
    /// Row 17 is the last of 18. Once the list has scrolled there, a touch must be matched with the
    /// scrolled cells.
    /// </summary>
    [Test]
    public void ABoardSentToItsEndTakesTouchesThere()
    {
        Open([.. Enumerable.Repeat(".", 17), "c1"]);
        Play(() => Grid.ListView.ScrollToBottom(0.3f));
        Tap(0, 17);
        Assert.That(Board.SelectedToken, Is.SameAs(Board.At(0, 17)));
    }

    /// <summary>
    /// The drop just needs to find a target of this interface under the finger, so hovering does
    /// nothing.
    /// </summary>
    private sealed class TrialStorage : Component, IStorageDropTarget
    {
        public void OnHoverEnter() { }
        public void OnHoverOver() { }
        public void OnHoverExit() { }
    }

    private sealed class DropObserver : BaseGameObserver
    {
        protected override void Subscribe() => GameController.PostTokenDropped += OnDropped;
        protected override void Unsubscribe() => GameController.PostTokenDropped -= OnDropped;

        private static void OnDropped(TokenData _) => Log.Info("observed");
    }
}
