using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The board of a new player, without its page: merge the pieces of the coffee machine, and tap it.</summary>
public sealed class BoardScene : TestScene
{
    private GameController _board = null!;

    protected override void Build()
    {
        FeaturesUnlockDataManager.Init();
        PlayerDataManager.Init();
        Show("Trials/Board/Wall", default);
        _board = TrialBoard.Open();
    }

    public override async Task Play(Player player)
    {
        await player.DragCell((3, 4), (4, 4));
        await player.DragCell((4, 4), (2, 4));
        await player.DragCell((2, 4), (3, 5));
        Expect(_board.At(3, 5).Token is TokenParent, "four pieces have become a coffee machine");

        await player.TapCell(3, 5);
        await player.TapCell(3, 5);
        await Wait.Seconds(1, Game.Running);
        Expect(_board.Grid.FindAll(TokenType.CoffeeToGo, 1) is [_, _], "each tap gave an espresso");
    }
}
