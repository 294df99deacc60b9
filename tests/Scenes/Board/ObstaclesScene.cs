/*
 * Sets three obstacles and an espresso machine on one board and checks what the obstacles leave
 * behind. Play feeds beans to the machine, taps it twice, adds a bubble and gives everything eight
 * seconds before it counts. The Ransom button is there for use by hand.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The espresso machine with its beans, and the three obstacles with their waste and ice. A tap on the coffee bar sets them off.</summary>
public sealed class ObstaclesScene : TestScene
{
    private GameController _board = null!;

    protected override void Build()
    {
        StartupManager.InitOnLoad();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Obstacles, forced: true);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Bubbles, forced: true);
        TrialBoard.Save(
            "CrazyCan1 . . CrazyFreezer1 . . CrazyVacuum1",
            ". . . . . . .",
            "LeafPile1 . LeafPile3 . Trash2 . p4",
            ". . . . . . .",
            "EspressoMachine3 CoffeeBeans1 CoffeeBeans3 CoffeeBag1 . . M5");
        Show("Trials/Board/Wall", default);
        _board = TrialBoard.Open();
        AddButton("Ransom", new(-3, 13, -5), BringRansom);
        AddButton("Bubble", new(3, 13, -5), BringBubble);
    }

    public override async Task Play(Player player)
    {
        // Moves the CoffeeBeans1 onto the machine to its left, and the taps then go to the
        // machine.
        await player.DragCell((1, 4), (0, 4));
        await player.TapCell(0, 4);
        await player.TapCell(0, 4);
        await player.Tap("Do Bubble");
        await Wait.Seconds(8, Game.Running);
        Expect(_board.Grid.Holders.Count(static holder => holder.Token is TokenIceCube) == 1, "one thing is frozen");
        // Two leaf piles are saved at the start, so a count of three means one new pile.
        Expect(_board.Grid.Holders.Count(static holder => holder.TokenData.Type == TokenType.LeafPile) == 3, "the can has thrown leaves");
        Expect(_board.Grid.Holders.Any(static holder => holder.Token is TokenDustBubble), "the vacuum has left dust");
    }

    private void BringRansom()
    {
        // ToList gathers the obstacles before anything is spawned, since spawning changes the
        // holders the query reads. An obstacle without a wanted token, or without a free cell near
        // it, is passed over.
        foreach (var obstacle in _board.Grid.Holders.Select(static holder => holder.Token).OfType<TokenObstacle>().ToList())
            if (obstacle.CurrentRansomToken is { } wanted && _board.Grid.GetClosestFree(obstacle.I, obstacle.J) is { } cell)
                _board.Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(wanted.TokenType, wanted.Level), showAnimation: true);
    }

    private void BringBubble()
    {
        var token = TokensConfig.GetConfig(TokenType.CoffeeToGo, 4)!.CreateData();
        // The pop time is now, so the bubble is due as soon as it lands. It is spawned near column
        // 4, row 1, or not at all when no cell is free.
        token.PushModifier(new BubbleTokenModifier { PopTime = Clock.UtcNow });
        if (_board.Grid.GetClosestFree(4, 1) is { } cell)
            _board.Grid.Spawn(cell.I, cell.J, token, showAnimation: true);
    }
}
