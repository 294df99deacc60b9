/*
 * Launches fireworks at the targets of customers' orders: one kind ticks off a missing target, the
 * other lowers its level. A launch blocks input while the firework flies, and the order and the
 * board change together partway through the flight. The tests therefore stop at moments before and
 * after that point, to see whether an interrupted firework was kept or spent but never both.
 * Others cover the choice of target, the refusal when there is none and the daily supply.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public class FireworkTests : ToolTest
{
    /// <summary>
    /// Lists the targets of the orders in sequence, such as "CoffeeToGo2 Pie6", and is empty when
    /// there are no orders.
    /// </summary>
    private static string Wanted => string.Join(' ', TrialOrders.Generator.GetTasks().SelectMany(static t => t.Targets).Select(static t => $"{t.TokenType}{t.Level}"));

    [Test]
    public void TheRocketTicksOffWhatIsMissingAndTheOrderNeedsNoTokenForIt()
    {
        TrialOrders.Add("c2 p6");
        Launch("CheckmarkFirework1 c2");
        var rocket = Board.At(0, 0);
        // At 1.65 seconds nothing is spent yet. By 1.85 the target has become the rocket and the
        // rocket has left the board's tokens, though its view is still near the card and input
        // stays blocked.
        Pass(1.65);
        Assert.That((Wanted, Things, IsBlocked), Is.EqualTo(("CoffeeToGo2 Pie6", "CheckmarkFirework1 CoffeeToGo2", true)));
        Pass(0.2);
        Assert.That((Wanted, Things, IsBlocked), Is.EqualTo(("CoffeeToGo2 CheckmarkFirework1", "CoffeeToGo2", true)));
        Assert.That(Vector2.Distance(rocket.Position2D, Board.Orders.TaskList.TaskListElements[0].Cells[1].Position2D), Is.LessThan(0.7));
        Pass(1);
        Assert.That((IsBlocked, rocket.HasToken), Is.EqualTo((false, false)));

        RestartAndOpen();
        var coins = Bucks;
        Play(() => Player.Collect(TrialOrders.Generator.GetTasks()[0]));
        Pass(3);
        // The cup on the board is handed over, and the ticked target asks for nothing more.
        Assert.That((Things, Wanted, Bucks - coins), Is.EqualTo(("", "", 10)));
    }

    [Test]
    public void ASecondTapSendsTheFountainToATargetThatCanBeLowered()
    {
        TrialOrders.Add("c1 p5 a1");
        Open("LevelDownFirework1");
        Select(0, 0);
        Tap(0, 0);
        Pass(3);
        // Targets of level 1 cannot go lower, so the pie is the only choice, and it falls by one
        // or two levels.
        Assert.That(Wanted, Does.Match("^CoffeeToGo1 Pie[34] Accessories1$"));

        // The pool lends the same view and holder again, and both must stand upright.
        var next = Grid.Spawn(0, 0, TokensConfig.GetConfig(TokenType.LevelDownFirework, 1), showAnimation: false)!;
        AssertAtRest(next);
        Assert.That(((TokenFirework)next.Token).Animation!.Transform.WorldAngles.Z, Is.Zero.Within(0.01));
        Assert.That(next.Object.AllBelow<TokenFireworkEffects>(), Has.Count.EqualTo(1));
    }

    /// <summary>
    /// In the second row c4 already lies on the board, and CoffeeBeans2 is not accepted as a target
    /// either.
    /// </summary>
    [TestCase("LevelDownFirework1", "c1")]
    [TestCase("CheckmarkFirework1 c4", "c4 CoffeeBeans2")]
    public void WithoutATargetItSaysSoAndStays(string row, string order)
    {
        TrialOrders.Add(order);
        Launch(row);

        Assert.That((Labels.Single(), IsBlocked, Board.At(0, 0).DragEnabled), Is.EqualTo(("No order needs it yet", false, true)));
        Assert.That(FireworkMechanics.CanBeLaunched(Board.At(0, 0).TokenData.Type), Is.False);
    }

    [Test]
    public void OfTwoBoardsTheOpenOneSaysWhetherItCanBeLaunched()
    {
        TrialOrders.Add("p6");
        Open("CheckmarkFirework1");
        Assert.That(FireworkMechanics.CanBeLaunched(TokenType.CheckmarkFirework));

        (GameService.EventBoardSettings, GameService.EventBoardId) = (BoardSettings.Main, "Picnic");
        // Gives the event board the same tokens, so both boards hold a rocket and only their
        // orders differ.
        GameService.TryCreateGameContainer("Picnic", true)!.MergeDataManager.SaveField(Saved.GetTokens());
        Resources.Load<SceneObject>("Trials/Board/EventBoard")!.Copy().Get<GameController>()!.OpenAsPageDoes();
        Assert.That(FireworkMechanics.CanBeLaunched(TokenType.CheckmarkFirework), Is.False, "the picnic has no orders");
        Reopen();
        Assert.That(FireworkMechanics.CanBeLaunched(TokenType.CheckmarkFirework));
    }

    [Test]
    public void ACardBeyondTheEdgeIsBroughtIntoViewFirst()
    {
        // The first four orders are at level 1 throughout, which leaves the p2 on the last card,
        // beyond the right edge, as the only target.
        foreach (var order in (string[])["c1 c1 c1", "p1 p1 p1", "a1 a1 a1", "k1 k1 k1", "p2"])
            TrialOrders.Add(order);
        Launch("LevelDownFirework1");
        var target = Board.Orders.TaskList.TaskListElements[^1].Cells[0];
        Assert.That(target.Position.X, Is.GreaterThan(8));

        Pass(0.4);
        Assert.That(target.Position.X, Is.InRange(-7, 7));
        Pass(3);
        Assert.That((target.Data.Level, IsBlocked), Is.EqualTo((1, false)));
    }

    /// <summary>
    /// Closing after 1 second keeps the rocket and the wish for Pie6; after 2 seconds the hit has
    /// been saved. If the order leaves before the hit, even at 1.6 seconds, the rocket comes back.
    /// </summary>
    [TestCase(true, 1, "CheckmarkFirework1", "Pie6")]
    [TestCase(true, 2, "", "CheckmarkFirework1")]
    [TestCase(false, 0.2, "CheckmarkFirework1", "")]
    [TestCase(false, 1.6, "CheckmarkFirework1", "")]
    public void WhenThePageClosesOrTheOrderLeavesItIsEitherSpentOrKept(bool closes, double after, string things, string wanted)
    {
        TrialOrders.Add("p6");
        Launch("CheckmarkFirework1");
        Pass(after);
        if (closes)
            Reopen();
        else
        {
            TrialOrders.Generator.GetSlots().Clear();
            TrialOrders.Generator.RequestRefresh();
        }
        Pass(2);

        Assert.That((Things, Wanted, IsBlocked), Is.EqualTo((things, wanted, false)));
        // A firework view without a holder would make these counts differ.
        Assert.That(Scene.FindAll<TokenFirework>().Count(), Is.EqualTo(Grid.Holders.Count()));
        foreach (var holder in Grid.Holders)
        {
            AssertAtRest(holder);
            Assert.That(holder is { DragEnabled: true, IsDisabled: false });
        }
    }

    [Test]
    public void TheDayBringsTwoInBubblesAtMost()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Bubbles);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.MergeFirework);
        Open();
        var found = 0;
        for (var merge = 0; merge < 900; merge++)
        {
            var pie = TokensConfig.GetConfig(TokenType.Pie, 1);
            Board.Merge(Grid.Spawn(0, 0, pie, showAnimation: false)!, Grid.Spawn(1, 0, pie, showAnimation: false)!);
            // Matches exactly two modifiers, the bubble first and the firework second.
            found += Saved.GetTokens().Count(static t => t.Modifiers is [BubbleTokenModifier, FireworkTokenModifier]);
            // Empties the board, so that a firework is not counted twice and both cells are free
            // for the next pair.
            Grid.ReleaseAll();
        }
        Assert.That(found, Is.EqualTo(2));
    }

    private void Launch(string row)
    {
        Open(row);
        // The main button belongs to the selected token, so the selection has to come first.
        Select(0, 0);
        Press("Main");
    }
}
