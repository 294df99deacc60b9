/*
 * Checks the grid itself: its cells, how saved tokens become views, where free cells are found,
 * and what is saved, pooled and cleaned up. Tests that need an unusual state change the save, the
 * locks or the settings first and open the board afterwards, since the grid is built at opening.
 * Others close and reopen it, or act while a token is still in flight, to see that nothing old
 * reaches the reused objects.
 */
using Lumora.Data;
using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

public class GridTests : BoardTest
{
    /// <summary>
    /// Read from the catalogue at each use; here the game's own catalogue is loaded, not a small
    /// one.
    /// </summary>
    private static BaseTokenConfig Espresso => TokensConfig.GetConfig(TokenType.CoffeeToGo, 1)!;

    /// <summary>
    /// Notes each call of the page's life with the number of tokens then on the board, and an x
    /// once WhileOpen is cancelled.
    /// </summary>
    private sealed class NotingMechanic : BaseMergeMechanic
    {
        public readonly List<string> Calls = [];

        public override void Subscribe() => Note("Subscribe");
        public override void OnPageOpenStart() => Note("Start");
        public override void OnPageOpenComplete() => Note("Opened");
        public override void Unsubscribe() => Note("Unsubscribe");
        public override void OnPageCloseComplete() => Note("Closed");

        private void Note(string call) => Calls.Add($"{call}:{Game.Grid.Holders.Count()}{(Game.WhileOpen.IsCancellationRequested ? "x" : "")}");
    }

    /// <summary>
    /// Looks up where each icon lies without loading it. The last key is the picture shown for
    /// tokens that the catalogue does not know.
    /// </summary>
    [Test]
    public void EveryTokenOfTheCatalogueHasAPicture() => Run.Play(async () =>
    {
        await Assets.InitializeAsync();
        foreach (var key in TokensConfig.Chains.SelectMany(c => c.Levels).Select(t => TokenInfo.IconKeyOf(t.Type, t.Level)).Append("Tokens/Unavailable_1"))
            Assert.That(await ResourceLocations.GetAsync((object)key), Is.Not.Null, key);
    });

    /// <summary>
    /// The default board has 7 columns and 18 rows, 126 cells. The three cells looked at hold a
    /// free, a locked and a boxed token, and each must get its own kind of view.
    /// </summary>
    [Test]
    public void ANewPlayerSeesEveryTokenInItsOwnViewAndHasSeenOnlyThose()
    {
        OpenSaved();
        Assert.That(Grid.Cells, Has.Length.EqualTo(126));
        Assert.That(Grid.GetTokensData(), Is.EquivalentTo(Saved.GetTokens()));
        Assert.That(((int, int)[])[(3, 4), (2, 4), (0, 0)], Has.All.Matches<(int I, int J)>(c => Board.At(c.I, c.J).Position2D == Grid.GetTokenPosition(c.I, c.J)));
        Assert.That((Type[])[Board.At(3, 4).Token.GetType(), Board.At(2, 4).Token.GetType(), Board.At(0, 0).Token.GetType()],
            Is.EqualTo([typeof(Token), typeof(TokenLocked), typeof(AnimatedTokenBox)]));
        Assert.That(((Token)Board.At(3, 4).Token).Icon.IconSprite, Is.SameAs(Resources.Load<Sprite>("Tokens/CoffeeMachine_1")));

        // Showing the picture counts as viewing, but a token in a web is not unlocked by that; one
        // in a box does not even count as viewed.
        Assert.That((Saved.IsTokenViewed(TokenType.CoffeeToGo, 2), Saved.IsTokenUnlocked(TokenType.CoffeeToGo, 2)), Is.EqualTo((true, false)), "in a web");
        Assert.That(Saved.IsTokenViewed(TokenType.CoffeeToGo, 6), Is.False, "in a box");
        Assert.That((TextData.RuntimeQuads.ContainsKey("Pie8"), Saved.IsTokenViewed(TokenType.Pie, 8)), Is.EqualTo((true, false)));
        // Loading the icon marks the token as viewed. The check follows without a step between, so
        // the mark has to be set within the call itself.
        Resources.Load<SceneObject>("Merge/Widgets/TokenIcon")!.Copy().Get<TokenSpriteElement>()!.LoadIcon(TokenType.Pie, 8).Forget();
        Assert.That(Saved.IsTokenViewed(TokenType.Pie, 8));
        Assert.That(Run.Log.Where(e => e.Level > LogLevel.Info), Is.Empty);
    }

    /// <summary>
    /// The small board has 6 by 7 cells, also when the second field is left on; what then differs
    /// is a gap of 0.3 between the third and the fourth row.
    /// </summary>
    [TestCase("""{ "_enableSecondField": false }""", 7, 9, 0)]
    [TestCase("""{ "_enableSecondField": false, "_isSmallFieldEnabled": true }""", 6, 7, 0)]
    [TestCase("""{ "_isSmallFieldEnabled": true }""", 6, 7, 0.3f)]
    public void OtherSizesOfBoardLieInTheMiddleOfTheFrame(string settings, int width, int height, float gap)
    {
        ConstantsConfig.Instance.FromJson(settings);
        Open("c1 c1");
        Assert.That(Grid.Cells, Has.Length.EqualTo(width * height));
        Assert.That(Grid.GetLocalPosition(0, 2).Y - Grid.GetLocalPosition(0, 3).Y, Is.EqualTo(Grid.CellSize + gap).Within(0.001));
        // The middle between the first and the last cell must be the board's own position, which
        // holds for any size.
        Assert.That(Vector2.Distance((Grid.GetTokenPosition(0, 0) + Grid.GetTokenPosition(width - 1, height - 1)) / 2, Board.Transform.Position.AsVector2()), Is.LessThan(0.001));
        Drag((0, 0), (1, 0));
        Assert.That(Board.Row(0), Is.EqualTo(". c2"));
    }

    /// <summary>
    /// Damages five tokens: one shares cell (0, 0), one has level 99, one lies in row 40 and two
    /// have an unknown type. The two without a cell of their own go to the reward queue, the rest
    /// stay where they are.
    /// </summary>
    [Test]
    public void ADamagedSaveStillOpens()
    {
        TrialBoard.Save("c1 c2 M4 c1 c1 c1");
        var tokens = Saved.GetTokens();
        (tokens[1].I, tokens[2].Level, tokens[3].J, tokens[4].Type, tokens[5].Type) = (0, 99, 40, (TokenType)9999, (TokenType)9999);
        OpenSaved();
        Assert.That(Board.TaskRewardsDataManager.TryGetRewards(out var queued) ? queued.Count : 0, Is.EqualTo(2));

        Drag((4, 0), (5, 0));
        // Two unknown tokens look equal but have nothing to merge into, so both remain.
        Assert.That(Board.Row(0), Is.EqualTo("c1 . M99 . ?1 ?1"));
        var unknown = (Token)Board.At(2, 0).Token;
        Assert.That((unknown.Icon.IconSprite, unknown.GetInfoPanelParams()), Is.EqualTo((Resources.Load<Sprite>("Tokens/Unavailable_1"), (ButtonsFlowParams?)null)));
        RestartAndOpen();
        // Four tokens stay saved and two stay queued, so the repair is stored and is not made a
        // second time.
        Assert.That((Saved.GetTokens().Length, Board.TaskRewardsDataManager.TryGetRewards(out queued) ? queued.Count : 0), Is.EqualTo((4, 2)));
    }

    /// <summary>
    /// The view is chosen by the modifier, so it must not depend on finding a config for the type.
    /// </summary>
    [Test]
    public void IceLiesAlsoOverAThingThatTheCatalogueNoLongerHas()
    {
        TrialBoard.Save("c1 c1");
        var token = Saved.GetTokens()[1];
        token.Type = (TokenType)9999;
        token.Modifiers.Add(new IceCubeTokenModifier());
        OpenSaved();
        Assert.That(Board.At(1, 0).Token, Is.TypeOf<TokenIceCube>());
    }

    /// <summary>
    /// A locked cell hides its token from searches, even with includeLocked, and from taps and
    /// drops.
    /// </summary>
    [Test]
    public void TokensUnderALockAreHiddenUntilItHasGone()
    {
        Saved.SetTokenLock(1, 0, true);
        Saved.SetTokenLock(2, 0, true);
        Open("c1 c1 [c2]");
        Assert.That(Board.At(1, 0).Token, Is.TypeOf<TokenHidden>());
        Assert.That(Grid.FindAll(_ => true, includeLocked: true), Is.EqualTo([Board.At(0, 0)]));
        Tap(1, 0);
        Assert.That(Board.SelectedToken, Is.Null);
        Drag((0, 0), (1, 0));
        Reopen();
        // One modifier after two openings shows that hiding does not add another at each opening.
        Assert.That(Board.At(1, 0).TokenData.Modifiers, Has.Count.EqualTo(1));

        Saved.SetTokenLock(1, 0, false);
        Saved.SetTokenLock(2, 0, false);
        Reopen();
        // With the locks gone the old tokens come back as they were, the box included.
        Assert.That(Board.Row(0), Is.EqualTo("c1 c1 [c2]"));
        Assert.That(Board.At(2, 0).Token, Is.InstanceOf<BaseTokenBox>());
    }

    /// <summary>
    /// From (0, 0) the cell below is locked, the one beside holds a box and the diagonal one is
    /// taken. That leaves (2, 0) and (0, 2), equally far, as the nearest free cells.
    /// </summary>
    [Test]
    public void TheNearestFreeCellIsDrawnEvenlyBeyondBoxesAndLocks()
    {
        Saved.SetTokenLock(0, 1, true);
        Open("c1 [c1] .", ". c1", ".");
        var drawn = Enumerable.Range(0, 400).Select(_ => Grid.GetClosestFree(0, 0)!).CountBy(c => (c.I, c.J)).ToDictionary();
        Assert.That(drawn.Keys, Is.EquivalentTo([(2, 0), (0, 2)]));
        // Of 400 even draws 200 are expected, with a deviation of 10, so the range allows four
        // deviations and a chance failure is very rare.
        Assert.That(drawn[(2, 0)], Is.InRange(160, 240));
        Assert.That(Grid.GetNeighbourFree(0, 0), Is.Null);
        // The box at (1, 0) is nearer but cannot be moved, so it is passed over.
        Assert.That(Grid.GetClosestMovable(0, 0), Is.SameAs(Grid.Cells[1, 1]));

        // Fills the board except for the locked cell and the far corner; the loop ends when the
        // search returns null. The corner must then be found, however far away it is.
        while (Grid.AllCells.FirstOrDefault(c => c.IsEmpty && (c.I, c.J) is not ((0, 1) or (6, 17))) is { } cell)
            Grid.Spawn(cell.I, cell.J, Espresso, false);
        Assert.That(Grid.GetClosestFree(0, 0), Is.SameAs(Grid.Cells[6, 17]));
        Grid.Spawn(6, 17, Espresso, false);
        // The locked cell is still empty, yet it does not count as free.
        Assert.That((Grid.GetClosestFree(0, 0), Grid.HasFree()), Is.EqualTo(((Cell?)null, false)));
    }

    /// <summary>
    /// The first merge saves once. The second saves once for itself and once for the three spawns
    /// together, which brings the count to 3; two merged and three new tokens are in the save.
    /// </summary>
    [Test]
    public void AMergeIsSavedOnceAndWhatThePostStepChangesOnceMore()
    {
        Open("c1 c1 c1 c1");
        var saves = 0;
        Grid.StateChanged += () => saves++;
        Drag((0, 0), (1, 0));
        Pass(1);
        Assert.That(saves, Is.EqualTo(1));

        Board.PostStateChanged += () =>
        {
            for (var i = 0; i < 3; i++)
                if (Grid.Cells[i, 5].IsEmpty)
                    Grid.Spawn(i, 5, Espresso, false);
        };
        Drag((2, 0), (3, 0));
        Assert.That((saves, Saved.GetTokens().Length), Is.EqualTo((3, 5)));
    }

    /// <summary>
    /// The equal token merges into the flying one, the pie swaps places with it. In neither case
    /// has it landed by then.
    /// </summary>
    [TestCase("c1", ". . c2")]
    [TestCase("p1", "c1 . p1")]
    public void ATokenInFlightCannotBeDraggedButCanBeDroppedOnAndLandsOnce(string dropped, string after)
    {
        Open(dropped);
        var landings = new List<int>();
        Grid.Spawned += cell => landings.Add(cell.I);
        var flying = Grid.Spawn(2, 0, Espresso, Vector3.Zero, fromParent: true);
        // The new token is in the save while its flight still runs, so closing early cannot lose
        // it.
        Assert.That(Saved.GetTokens(), Has.Length.EqualTo(2));
        Play(() => Player.DragCell((2, 0), (4, 0), 0.05));
        Play(() => Player.DragCell((0, 0), (2, 0), 0.05));
        Assert.That((Board.Row(0), landings.Count), Is.EqualTo((after, 0)));

        Pass(2.1);
        // It lands once, at the cell it has now: 2 after the merge, 0 after the swap.
        Assert.That(landings, Is.EqualTo([flying.I]));
        AssertAtRest(flying);
        Drag(flying.Index, (5, 5));
        Assert.That(flying.Index, Is.EqualTo((5, 5)));
    }

    /// <summary>
    /// The spawn waits one second and the page closes before that. The token is placed at the
    /// reopening, and the old wait must not start a flight or tell a landing on the reused holder.
    /// </summary>
    [Test]
    public void ASpawnThatWaitsWhenThePageClosesIsKeptAndFliesNoMore()
    {
        Open(".");
        var landings = 0;
        Grid.Spawned += _ => landings++;
        Grid.Spawn(0, 0, Espresso.CreateData(), Vector3.Zero, delay: 1, fromParent: false);
        Reopen();
        Pass(1.2);
        AssertAtRest(Board.At(0, 0));
        Pass(1);
        Assert.That((landings, Board.At(0, 0).DragEnabled), Is.EqualTo((0, true)));
    }

    /// <summary>
    /// Closes the board amid a merge, two fades, a hint and a drag, which leaves as much unfinished
    /// work as possible for the pool to clean.
    /// </summary>
    [Test]
    public void ClosingGivesEverythingBackAndReopeningMakesNothingNew()
    {
        Open("c1 c1 (c2) M4 [p1] c2");
        Drag((0, 0), (1, 0));
        Board.At(3, 0).DoFade(0.3f);
        Board.At(5, 0).DoFade(0.3f);
        Board.At(5, 0).DoHint(Vector3.Zero, false);
        Point(PointerPhase.Down, 1, 0);
        Point(PointerPhase.Moved, 2, 0);
        Pass(0.25);
        var made = AllObjects();

        Board.ReleaseGame();
        Assert.That(Scene.FindAll<Component>().Where(c => c is Cell or TokenWrapper or BaseToken or TokenSelector or BasePoolableVfxView), Is.Empty);
        // The finger comes up after closing. The dragged c2 was over a locked c2, so a press that
        // lived on would have merged them.
        Point(PointerPhase.Up, 2, 0);
        Board.OpenAsPageDoes();
        Assert.That(Board.Row(0), Is.EqualTo(". c2 (c2) M4 [p1] c2"));
        // The same objects as before, no more and no fewer: reopening takes from the pool what
        // closing gave back.
        Assert.That(AllObjects(), Is.EquivalentTo(made));
        Pass(0.5);
        foreach (var holder in Grid.Holders)
        {
            AssertAtRest(holder);
            // The fades were cut off at 0.25 of 0.3 s, so a reused icon must have its full opacity
            // back.
            Assert.That(holder.Token is not Token token || token.Icon.Icon.Color.A == 1);
        }

        // A subscription left over from the first opening would make one drop count twice.
        var drops = 0;
        Board.AfterTokenDrop += (_, _) => drops++;
        Drag((1, 0), (1, 1));
        Assert.That(drops, Is.EqualTo(1));

        static List<SceneObject> AllObjects() => [.. Scene.All.SelectMany(s => s.Roots).SelectMany(r => r.AllBelow<Component>()).Select(c => c.Object).Distinct()];
    }

    /// <summary>
    /// Subscribe comes before the tokens are placed, hence 0. On closing, WhileOpen is cancelled
    /// first, while the token is still there for both calls.
    /// </summary>
    [Test]
    public void MechanicsAreMadeOnceAndFollowThePage()
    {
        Open("c1");
        Board.ReleaseGame();
        Board.RegisterMechanic<NotingMechanic>();
        var mechanic = Board.GetMechanics<NotingMechanic>()!;
        // The second registration keeps the first mechanic and logs an error, as does a second
        // factory for a modifier.
        Board.RegisterMechanic<NotingMechanic>();
        Board.RegisterTokenFactory<LockedTokenModifier, Token>("Token");
        Board.OpenAsPageDoes();
        Board.ReleaseGame();

        Assert.That(string.Join(' ', mechanic.Calls), Is.EqualTo("Subscribe:0 Start:1 Opened:1 Unsubscribe:1x Closed:1x"));
        Assert.That(Run.Errors, Is.EqualTo(["Mechanics NotingMechanic already registered! Ignoring...", "Token Factory for LockedTokenModifier is already registered! Ignoring..."]));
    }

    /// <summary>
    /// Three tokens match the wanted one, but one is locked and one is in the finger's hold, so
    /// just the first is checked.
    /// </summary>
    [Test]
    public void WantedTokensAreCheckedUnlessCoveredOrDragged()
    {
        Open("c1 (c1) c2 c1");
        Point(PointerPhase.Down, 3, 0);
        Point(PointerPhase.Moved, 3, 2);
        Grid.UpdateCheckedStatuses([Espresso.CreateData()], withAnimation: true);
        Assert.That(Grid.Holders.Select(h => h.IsQuestItem), Is.EqualTo([true, false, false, false]));
    }

    /// <summary>
    /// Compares two ways out: FlyTo is waited for and ends at the target at depth -2, while MoveTo
    /// calls back and has shrunk the token to nothing.
    /// </summary>
    [Test]
    public void FlightsAwayEndAtTheirTargetAndFreeTheirDepth()
    {
        Open("c1 c2");
        var (order, isSucked) = (new SceneObject { Transform = { Position = new(3, 9, 0) } }.Transform, false);
        Board.At(1, 0).MoveTo(order.Position, Vector3.One, () => isSucked = true);
        Play(() => Board.At(0, 0).FlyTo(order));
        // The shared drag depth must be back at -10, or later flights would start from a shifted
        // one.
        Assert.That((Board.At(0, 0).Token.Transform.Position, TokenWrapper.DragZPosition), Is.EqualTo((new Vector3(3, 9, -2), -10f)));
        Pass(0.3);
        Assert.That((isSucked, Board.At(1, 0).Token.Transform.LocalScale.X), Is.EqualTo((true, 0f)));
    }

    /// <summary>
    /// The three seconds let opening and selecting settle, so the ten steps measured are those of
    /// an idle board with a selected token.
    /// </summary>
    [Test]
    public void AStandingBoardAllocatesNothing()
    {
        OpenSaved();
        Tap(3, 4);
        Pass(3);
        Assert.That(Memory.Taken(() => Run.Step(10)), Is.Zero);
    }
}
