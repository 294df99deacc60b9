using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>Tests of selling and discarding. A pie of level 4 sells for 4 bucks and one of level 5 for 8. Tokens of level 1 are discarded.</summary>
public class SellingTests : InfoPanelTest
{
    [Test]
    public void ASaleIsReportedThenSavedThenPaidThenOffersItsUndo()
    {
        Open("p4");
        var seen = new List<(int Saved, int Bucks, string Offers)>();
        void Look() => seen.Add((Saved.GetTokens().Length, Bucks, Offers));
        Board.TokenSold += _ => Look();
        Board.PostUpdate += Look;
        GameController.TokenRemovedStatic += _ => Look();
        Select(0, 0);
        Press("Main");
        Assert.That((Offers, Panel.Button.IsEnabled), Is.EqualTo(("Main", false)));
        Panel.Button.OnClick();
        Pass(0.3);
        Assert.That(seen, Is.EqualTo([(1, 0, "Main"), (0, 0, "Main"), (0, 4, "Undo")]));
        Assert.That(Heard(Sounds.Merge.sell_item));
        Restart();
        Assert.That((Saved.GetTokens().Length, Bucks), Is.EqualTo((0, 4)));
    }

    [Test]
    public void ADiscardBlocksTheBoardPaysNothingAndIsUndoneForFree()
    {
        Open("c1 p4");
        Select(0, 0);
        Press("Remove");
        Tap(1, 0);
        Pass(0.3);
        Assert.That((Board.Row(0), Bucks, Offers, Heard(Sounds.Merge.delete)), Is.EqualTo((". p4", 0, "Undo", true)));
        Press("Undo");
        Pass(1.5);
        Assert.That((Board.Row(0), Panel.IsShown), Is.EqualTo(("c1 p4", false)));
        AssertAtRest(Board.At(0, 0));
    }

    [TestCase("p4", "Main")]
    [TestCase("c1", "Remove")]
    public void ADoubleClickDoesNotUndoWhatItsFirstHalfHasDone(string token, string place)
    {
        Open(token);
        Select(0, 0);
        var button = Player.PlaceOf(Player.Find($"{place}/Button")!);
        Play(() => Player.Tap(button));
        Pass(0.2);
        Play(() => Player.Tap(button));
        Assert.That((Board.Row(0), Offers), Is.EqualTo(("", "Undo")));
        Pass(0.3);
        Play(() => Player.Tap(button));
        Assert.That(Board.Row(0), Is.EqualTo(token));
    }

    [Test]
    public void OnlyTheLastSaleIsUndoneOnceAndOnlyForItsPrice()
    {
        Open("p4 p5");
        var record = Board.At(1, 0).TokenData;
        Sell(0, 0);
        Sell(1, 0);
        Bucks = 7;
        // Lowering the balance counts as a payment, after which a tap in the same place needs a pause.
        Pass(0.5);
        Press("Undo");
        Assert.That((Board.Row(0), Bucks, Offers), Is.EqualTo(("", 7, "Undo")));

        Bucks = 20;
        var place = Player.PlaceOf(Player.Find("Undo/Button")!);
        Play(() => Player.Tap(place));
        Play(() => Player.Tap(place));
        Assert.That((Board.Row(0), Bucks, Board.At(1, 0).TokenData), Is.EqualTo((". p5", 12, record)));
        Assert.That(Saved.GetTokens(), Is.EqualTo(new[] { record }));
    }

    [Test]
    public void AnUndoTakesTheNearestCellOrOnAFullBoardTheRewardQueue([Values] bool isFull)
    {
        Open("p4");
        Sell(0, 0);
        foreach (var cell in Grid.AllCells.Where(cell => isFull || (cell.I, cell.J) != (1, 1)))
            Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(TokenType.CoffeeToGo, 1)!, showAnimation: false);
        Assert.That(Board.SelectedToken, Is.Null, "the sold token's holder carries another now");
        Run.Play(() => Player.Tap("Undo/Button"));
        Assert.That((Bucks, Board.Row(1).Contains("p4"), Board.TaskRewardsDataManager.Rewards.Count, Run.Errors.Count()), Is.EqualTo(isFull ? (0, false, 1, 1) : (0, true, 0, 0)));
    }

    [Test]
    public void AHalfEmptySackNeverComesBackFullFromItsSale()
    {
        Open("p4");
        Grid.Release(Board.At(0, 0));
        var sack = Grid.Spawn(0, 0, TokensConfig.GetConfig(TokenType.CoffeeBag, 1), showAnimation: false)!.TokenData;
        ((DisposableParentTokenModifier)sack.Modifier!).ChargesLeft = 1;
        Sell(0, 0);
        foreach (var cell in Grid.AllCells.Where(static cell => cell.IsEmpty))
            Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(TokenType.CoffeeToGo, 1)!, showAnimation: false);
        Run.Play(() => Player.Tap("Undo/Button"));
        Assert.That((Bucks, Board.TaskRewardsDataManager.Rewards.Count, Offers), Is.EqualTo((4, 0, "Undo")));

        Grid.Release(Board.At(3, 3));
        Run.Play(() => Player.Tap("Undo/Button"));
        Assert.That((Bucks, Board.At(3, 3).TokenData), Is.EqualTo((0, sack)));
    }

    [TestCase(3, "")]
    [TestCase(1, "Remove")]
    public void TheUndoIsOfferedUntilTheNextTouchOnTheBoard(int column, string offers)
    {
        Open("p4 c1");
        Sell(0, 0);
        Select(column, 0);
        Assert.That(Offers, Is.EqualTo(offers));
    }

    [TestCase(0, 1)]
    [TestCase(1, 0)]
    public void ATokenBeingSoldIsNeitherDraggedNorMergedWith(int from, int to)
    {
        Open("p4 p4");
        Select(0, 0);
        Panel.Button.OnClick();
        Point(PointerPhase.Down, from, 0);
        Point(PointerPhase.Moved, 0.5f, 0);
        Point(PointerPhase.Moved, to, 0);
        Point(PointerPhase.Up, to, 0);
        Pass(1);
        Assert.That((Board.Row(0), Bucks), Is.EqualTo((". p4", 4)));
        Drag((1, 0), (0, 0));
        Assert.That(Board.Row(0), Is.EqualTo("p4"), "its cell takes drops again");
    }

    [TestCase("p4", "Main")]
    [TestCase("c1", "Remove")]
    public void LeavingWhileItShrinksKeepsTheTokenWhole(string token, string place)
    {
        Open(token);
        Select(0, 0);
        Press(place);
        Reopen();
        Pass(1);
        Assert.That((Board.Row(0), Bucks, Panel.IsShown), Is.EqualTo((token, 0, false)));
        AssertAtRest(Board.At(0, 0));
        Drag((0, 0), (1, 0));
        Drag((1, 0), (0, 0));
        Assert.That((Board.Row(0), Offers), Is.EqualTo((token, place)));
    }

    [TestCase(10, "Common/VeryRare")]
    [TestCase(11, "Common/Rare")]
    [TestCase(20, "Common/Rare")]
    [TestCase(21, null)]
    public void ARareProductGetsALabelForAMoment(int weight, string? key)
    {
        Open("c1");
        GameController.SpawnRarityVfx(weight, default);
        Pass(0.6);
        Assert.That(Scene.FindFirst<RarityFloatingMessage>()?.GetBelow<Text>()!.Value, Is.EqualTo(key is null ? null : Localization.TextLocalization.GetTranslations(key)));
        Pass(0.3);
        Assert.That(Scene.FindAll<RarityFloatingMessage>(), Is.Empty);
    }

    [Test]
    public void AGeneratorLabelsOnlyWhatThePlayerHasHadBefore()
    {
        Json.Overwrite(TokensConfig.GetConfig(TokenType.CoffeeMachine, 5)!, """{ "_childItems": [{ "_item": ["Pie", 3], "_weight": 5 }] }""");
        Open("M5");
        Tap(0, 0);
        foreach (var labels in (int[])[0, 1])
        {
            Tap(0, 0);
            Assert.That(Scene.FindAll<RarityFloatingMessage>().Count(), Is.EqualTo(labels));
            // The player counts as having had a token only when it has landed.
            Pass(1);
        }
    }

    private void Sell(int i, int j)
    {
        Select(i, j);
        Press("Main");
        Pass(0.3);
    }
}
