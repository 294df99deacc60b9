using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class HintPairTests : BoardTest
{
    [TestCase("c1 t2 t2 c1", "(0, 0) (3, 0)", TestName = "The pair that comes first")]
    [TestCase("c1 c1 M4 . M4", "(2, 0) (4, 0)", TestName = "Generators before all")]
    [TestCase("c1 c1 (t2) t2", "(3, 0) (2, 0)", TestName = "A web before plain things, and the free one is dragged")]
    [TestCase("e1 e1 t2 t2", "(2, 0) (3, 0)", TestName = "Plain things before energy")]
    [TestCase("c3 c3 c1 [c1]", "", TestName = "Neither what an order asks for nor what is in a box")]
    [TestCase("(t2) (t2)", "", TestName = "Something must be free")]
    public void TheMostUsefulPairIsChosen(string board, string pair)
    {
        TrialOrders.Generator.GetSlots().Clear();
        TrialOrders.Add("c3");
        Open(board);
        MergeHintController.Find();
        // Chance decides which of two free tokens is dragged.
        var chosen = new[] { MergeHintController.TokenA, MergeHintController.TokenB }.Select(static holder => $"{holder?.Index}");
        Assert.That(string.Join(' ', board.Contains('(') ? chosen : chosen.Order()).Trim(), Is.EqualTo(pair));
    }

    [Test]
    public void ThePairStaysUntilItIsStopped()
    {
        Open("c1 c1");
        MergeHintController.Find();
        Board.Grid.Spawn(3, 3, TokensConfig.GetConfig(TokenType.CoffeeMachine, 4), showAnimation: false);
        Board.Grid.Spawn(3, 4, TokensConfig.GetConfig(TokenType.CoffeeMachine, 4), showAnimation: false);
        MergeHintController.Find();
        Assert.That(MergeHintController.TokenA!.TokenData.Type, Is.EqualTo(TokenType.CoffeeToGo));
        MergeHintController.Stop();
        MergeHintController.Find();
        Assert.That(MergeHintController.TokenA!.TokenData.Type, Is.EqualTo(TokenType.CoffeeMachine));
    }

    [Test]
    public void WhatIsScrolledAwayIsPassedOver()
    {
        Open([.. Enumerable.Repeat(".", 12), "c1 c1"]);
        MergeHintController.Find();
        Assert.That(MergeHintController.TokenA == null, Is.True);
        Play(() => Grid.ListView.ScrollToBottom(0.2f));
        MergeHintController.Find();
        Assert.That(MergeHintController.TokenA!.J, Is.EqualTo(12));
    }
}
