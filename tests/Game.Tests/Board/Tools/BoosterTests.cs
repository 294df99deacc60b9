/*
 * Drags boosters onto other tokens and checks which targets take them, what becomes of both and
 * what is left on the board and in the queue. Picking a booster up dims the cells it does not
 * suit, hovering shows a hint on the others, and dropping either spends it or sends it back.
 * Several tests restart or reopen the board, since the result must already be saved by then and no
 * dimming or trail may remain.
 */
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

public class BoosterTests : ToolTest
{
    /// <summary>
    /// The second string lists the dimmed cells by index. In the first row these are cell 2, a cup,
    /// and cell 4, a battery of another level; the equal battery in cell 3 stays bright.
    /// </summary>
    [TestCase("Battery1 M4 c2 Battery1 Battery2 CoffeeBag1 EspressoMachine3", "24")]
    [TestCase("CreditCard1 M4 M3 (M4) Toaster4 c1", "2345")]
    [TestCase("CopyCamera1 c1 c2 c3 M4 (c2) Bucks1", "3456")]
    [TestCase("Scissors2 c1 c2 c4 c5 LootBox2", "145")]
    [TestCase("MagicWand1 c7 c8 CoffeeBeans1 M3 M4 MagicWand1", "2356")]
    public void WhatItDoesNotSuitIsDimmedAndRefusesIt(string row, string dimmed)
    {
        Open(row);
        var before = Things;
        PickUp(0);
        Assert.That(Dimmed, Is.EqualTo(dimmed));
        // Starts at 1 because cell 0 held the booster now under the finger.
        foreach (var i in Enumerable.Range(1, row.Split(' ').Length - 1))
        {
            HoverOver(i);
            Assert.That(Board.At(i, 0).IsUpgradeHintShown, Is.EqualTo(!dimmed.Contains($"{i}")), $"hint on {i}");
        }

        // The first digit is turned into its cell index, so "24" drops on cell 2. A refused
        // booster flies home, and the things on the board must equal those before.
        DropOn(dimmed[0] - '0');
        Pass(2);
        Assert.That((Dimmed, Things), Is.EqualTo(("", before)));
        Assert.That(Scene.FindAll<FadeablePoolableVfxView>(), Is.Empty, "the wand's trail");
        AssertAtRest(Board.At(0, 0));
    }

    /// <summary>
    /// Scissors2 turns one p4 into three Pie3. On a full board there is room for two, in the
    /// target's cell and in the one the scissors leave, so the third is queued.
    /// </summary>
    [TestCase("CopyCamera2 p4", false, "Pie4 Pie4", "")]
    [TestCase("CopyCamera2 p4", true, "Pie4 Pie4", "")]
    [TestCase("Scissors2 p4", false, "Pie3 Pie3 Pie3", "")]
    [TestCase("Scissors2 p4", true, "Pie3 Pie3", "Pie3")]
    [TestCase("MagicWand1 p4", true, "Pie5", "")]
    [TestCase("Scissors2 Scissors2", false, "Scissors3", "")]
    public void ItsWorkIsOneChangeAndNothingIsLostOnAFullBoard(string row, bool isFull, string things, string queued)
    {
        if (isFull)
            SaveFull(row);
        else
            TrialBoard.Save(row);
        OpenSaved();
        PickUp(0);
        var changes = 0;
        Grid.StateChanged += () => changes++;

        DropOn(1);
        // The target cell may not be empty once the change is reported, and the work may not be
        // reported piecemeal.
        Assert.That((changes, Grid.Cells[1, 0].IsEmpty), Is.EqualTo((1, false)));
        RestartAndOpen();
        Assert.That((Things, Queued), Is.EqualTo((things, queued)));
    }

    [Test]
    public void AGeneratorKeepsOneBatteryAndOneCardOverARestart()
    {
        Open("M4 Battery1 CreditCard2 Battery3");
        // Dragged in order: the first battery and the card are taken, while Battery3 is refused
        // because a battery is already at work. It is still among the things at the end.
        foreach (var i in (int[])[1, 2, 3])
            Drag((i, 0), (0, 0));
        Assert.That(((TokenParent)Board.At(0, 0).Token).Glow.IsPlayingBoosterVfx);

        RestartAndOpen();
        var (generator, energy) = ((TokenParent)Board.At(0, 0).Token, Saved.EnergyAmount);
        Assert.That(generator.Glow.IsPlayingBoosterVfx);
        for (var tap = 0; tap < 7; tap++)
            Tap(0, 0);

        // Seven taps give six cups, five of them of level 3, for 2 energy in all. The glow is off
        // because the boosters are used up.
        Assert.That(Things, Is.EqualTo("Battery3 CoffeeMachine4 CoffeeToGo1 CoffeeToGo3 CoffeeToGo3 CoffeeToGo3 CoffeeToGo3 CoffeeToGo3"));
        Assert.That((energy - Saved.EnergyAmount, generator.Glow.IsPlayingBoosterVfx), Is.EqualTo((2, false)));
    }

    [TestCase("CoffeeBag1", 2, 10)]
    [TestCase("EspressoMachine3", 5, 90)]
    public void SacksAndEatersTakeABatteryToo(string target, int level, int charges)
    {
        Open($"Battery{level} {target}");
        Drag((0, 0), (1, 0));

        // The drop also selects the target, which is why the charges can be read from the selected
        // token.
        Assert.That(Board.SelectedToken!.TokenData.AppliedBoosters.Single().ChargesLeft, Is.EqualTo(charges));
        Assert.That(((GeneratorToken)Board.At(1, 0).Token).Glow.IsPlayingBoosterVfx);
    }

    [Test]
    public void ATokenThatFreezesDuringTheDragIsLeftAlone()
    {
        Open("MagicWand1 p4");
        PickUp(0);
        // The pie is frozen after the pickup has already judged it suitable, so the drop must test
        // the target again. Otherwise the wand would be spent on it.
        Board.At(1, 0).TokenData.PushModifier(new IceCubeTokenModifier { TokenType = TokenType.IceCube, LastLevel = 1 });
        Grid.Reload(Board.At(1, 0));

        DropOn(1);
        Assert.That(Things, Is.EqualTo("MagicWand1 Pie4"));
    }

    [Test]
    public void ATokenThatLandsWhileItBrightensBecomesWhollyBright()
    {
        Open("Battery1");
        var flying = Grid.Spawn(1, 0, TokensConfig.GetConfig(TokenType.Pie, 1)!, Vector3.Zero, fromParent: false);
        PickUp(0);
        Pass(0.25);
        // Letting go at 0.25 seconds starts the brightening while the pie is still in flight.
        // Landing must not cut it short at a half-bright colour.
        Point(PointerPhase.Up, 0, 3);
        Pass(1);
        Assert.That(((Token)flying.Token).Icon.Icon.Color.A, Is.EqualTo(1));
    }

    [Test]
    public void TheWandTellsWhatItRaisedAndThePageTakesItsTrailAlong()
    {
        Open("MagicWand1 p4 MagicWand1");
        (int Old, int New) raised = default;
        // The handler is given the data from before the rise and the holder after it, hence 4 and
        // 5.
        Board.GetMechanics<BoosterMechanics>()!.TokenLeveledUp += (old, holder) => raised = (old.Level, holder.TokenData.Level);
        Drag((0, 0), (1, 0));
        Pass(0.5);
        Assert.That(raised, Is.EqualTo((4, 5)));

        PickUp(2);
        Assert.That(Scene.FindAll<FadeablePoolableVfxView>().Count(), Is.EqualTo(1));
        // Closes the page in mid-drag, with no pointer release to clean up after the wand.
        Reopen();
        Assert.That(Scene.FindAll<FadeablePoolableVfxView>(), Is.Empty);
        Assert.That((Dimmed, Run.Errors.Count()), Is.EqualTo(("", 0)));
    }

    /// <summary>
    /// Pieces of level 1 merge as usual and send the merge event. Two of level 3 become a wand
    /// without that event. If the wand's result is not known they merely swap, which still counts
    /// as one change.
    /// </summary>
    [TestCase(1, true, "MagicWandPieces2", 1)]
    [TestCase(3, true, "MagicWand1", 0)]
    [TestCase(3, false, "MagicWandPieces3 MagicWandPieces3", 0)]
    public void PiecesMergeUpTheirChainAndJoinAtItsEnd(int level, bool isResultKnown, string things, int merges)
    {
        _ = Saved;
        if (!isResultKnown)
            TrialTooltips.AddChain(TokenType.MagicWand);
        Open($"MagicWandPieces{level} MagicWandPieces{level}");
        var (dragged, heard) = (Board.At(0, 0).TokenData, (Merges: 0, Changes: 0));
        Board.MergedEventSender.Subscribe(Listener<WrapperWrapperGameSender>(() => heard.Merges++));
        Grid.StateChanged += () => heard.Changes++;
        PickUp(0);
        HoverOver(1);
        Assert.That((Board.At(1, 0).IsUpgradeHintShown, Labels.Count()), Is.EqualTo((isResultKnown, 0)));

        DropOn(1);
        Assert.That((Things, heard), Is.EqualTo((things, (merges, 1))));
        // Compares the data object itself: the two pieces look alike, so only its identity tells a
        // swap from a refused drop.
        Assert.That(Board.At(1, 0).TokenData == dragged, Is.EqualTo(!isResultKnown), "they swapped");
    }

    [Test]
    public void TwoQuickBallsDoNotLeaveTheBasketSwollen()
    {
        _ = Saved;
        TrialTooltips.AddChain(TokenType.Pie, "{ '$type': 'BasketTokenConfig' }");
        Open();
        // The factory must be registered before the spawn below, whose token is cast to
        // TokenBasket.
        Board.RegisterTokenFactory<BasketTokenModifier, TokenBasket>("TokenBasket");
        var basket = (TokenBasket)Grid.Spawn(0, 0, TokensConfig.GetConfig(TokenType.Pie, 1), showAnimation: false)!.Token;

        basket.OnBallMerged();
        Pass(0.12);
        Assert.That(basket.Transform.LocalScale.X, Is.GreaterThan(1.1));
        // The second ball arrives while the basket is still larger than 1.1. If that size were
        // taken as its normal one, the basket would never shrink back.
        basket.OnBallMerged();
        Pass(0.5);
        AssertAtRest(basket.Wrapper);
    }
}
