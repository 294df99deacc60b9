/*
 * Drops cleaning tools on obstacles and checks that only the kinds a tool is made for are cleared,
 * at the price of the tool. The setup gives leaf piles, ice cubes and cans a certain reward of one
 * Pie1, so a Pie1 on the board proves that a cleaning was completed. The work takes time, and the
 * remaining tests disturb it by closing the page, removing the target or dragging it away.
 */
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

public class CleanerTests : ToolTest
{
    /// <summary>
    /// With a single entry in the list, the reward does not depend on chance.
    /// </summary>
    private const string Leaves = "'_destructionRewards': { '_destructionRewards': [{ '_item': ['Pie', 1], '_weight': 100 }] }";

    [SetUp]
    public void LetEverythingLeaveABiscuit()
    {
        _ = Saved;
        TrialTooltips.AddChain(TokenType.LeafPile, $"{{ '$type': 'ObstacleWasteConfig', {Leaves} }}");
        TrialTooltips.AddChain(TokenType.IceCube, $"{{ '$type': 'ObstacleWasteConfig', {Leaves} }}");
        TrialTooltips.AddChain(TokenType.CrazyCan, $"{{ '$type': 'ObstacleConfig', '_ransomTokensAmount': 1, '_ransomTokensMinLevel': 2, '_ransomTokensMaxLevel': 3, {Leaves} }}");
    }

    [TestCase("Rakes1 LeafPile1", "Pie1")]
    [TestCase("Hammer1 CrazyCan1", "Pie1")]
    [TestCase("Hammer1 c3", "CoffeeToGo3 Pie1")]
    [TestCase("Rakes1 c3", "CoffeeToGo3 Rakes1")]
    [TestCase("Rakes1 CrazyCan1", "CrazyCan1 Rakes1")]
    [TestCase("Rakes1 Rakes1", "Rakes1 Rakes1")]
    public void ItClearsWhatItIsMadeForAndNothingElse(string row, string things)
    {
        TrialBoard.Save(row);
        // Puts the cup under ice, and does nothing for rows without a cup. It comes before the
        // board is opened, so that the view is built from the iced data.
        Array.Find(Saved.GetTokens(), static t => t.Type == TokenType.CoffeeToGo)?.PushModifier(new IceCubeTokenModifier { TokenType = TokenType.IceCube, LastLevel = 1 });
        OpenSaved();
        Drag((0, 0), (1, 0));
        Pass(2.5);

        Assert.That(Things, Is.EqualTo(things));
        Assert.That(Grid.Holders.All(static h => h is { DragEnabled: true, IsDisabled: false }));
        // The hammer frees the cup and leaves it there beside the biscuit; the rakes do not suit
        // ice, so there the cup stays frozen.
        Assert.That(Board.At(1, 0).Token is TokenIceCube, Is.EqualTo(row == "Rakes1 c3"));
    }

    [Test]
    public void WhatArrivesWhileItIsHeldIsMarkedButNoBubbleIs()
    {
        TrialBoard.Save("Rakes1 LeafPile1");
        Saved.GetTokens()[1].PushModifier(new DustBubbleTokenModifier { PopTime = Clock.UtcNow.AddMinutes(1), TotalTime = 60 });
        OpenSaved();
        PickUp(0);
        Grid.Spawn(2, 0, TokensConfig.GetConfig(TokenType.Pie, 5), showAnimation: false);
        Grid.Spawn(3, 0, TokensConfig.GetConfig(TokenType.LeafPile, 1), showAnimation: false);
        Pass(0.3);
        // Cell 1 is dimmed although it holds a leaf pile, because a bubble covers it. Cell 2 is a
        // pie that arrived during the drag, and the fresh pile in cell 3 stays bright.
        Assert.That(Dimmed, Is.EqualTo("12"));

        DropOn(3);
        Pass(2);
        Assert.That((Things, Dimmed), Is.EqualTo(("LeafPile1 Pie1 Pie5", "")));
    }

    [TestCase(true, "LeafPile1 Rakes1")]
    [TestCase(false, "Rakes1")]
    public void ThePlayerKeepsItWhenThePageClosesOrTheTargetGoes(bool closes, string things)
    {
        Open("Rakes1 LeafPile1");
        Drag((0, 0), (1, 0));
        // The cleaning is still under way at 0.4 seconds: neither tool nor target has been used
        // up, so both can be kept.
        Pass(0.4);
        if (closes)
            Reopen();
        else
            Grid.Remove(Board.At(1, 0));
        Pass(2);

        Assert.That((Things, Board.At(0, 0).DragEnabled), Is.EqualTo((things, true)));
        AssertAtRest(Board.At(0, 0));
    }

    [Test]
    public void WhatHasJustLandedIsOutOfReachWhileItIsCleaned()
    {
        Open("Rakes1");
        Grid.Spawn(1, 0, TokensConfig.GetConfig(TokenType.LeafPile, 1)!, Vector3.Zero, fromParent: false);
        Pass(0.75);
        Play(() => Player.DragCell((0, 0), (1, 0), 0.05));
        Pass(0.3);
        // Tries to pull the pile away during the cleaning. It must stay put, and the biscuit then
        // appears in cell 1, not in cell 3.
        Drag((1, 0), (3, 0));
        Pass(2.5);
        Assert.That(Board.Row(0), Is.EqualTo(". p1"));
    }

    [Test]
    public void WithoutASkeletonItWorksWithItsPicture()
    {
        TrialTooltips.AddChain(TokenType.Scissors, "{ '$type': 'CleanerConfig', '_targetTokens': ['Trash', 'IceCube', 'LeafPile'] }");
        Open("Scissors1 LeafPile1");
        Assert.That(((Token)Board.At(0, 0).Token).Icon.Object.Active);
        // The tooltip is built from the configured targets in their order, with "or" before the
        // last.
        Assert.That(Board.At(0, 0).Token.ToolTip(), Does.EndWith("<q=Trash3> <q=IceCube1> or <q=LeafPile1>"));

        Drag((0, 0), (1, 0));
        Pass(2);
        Assert.That(Things, Is.EqualTo("Pie1"));
    }
}
