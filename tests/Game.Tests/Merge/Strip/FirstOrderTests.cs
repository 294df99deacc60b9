/*
 * Plays the opening of the game as a new player does, from the first drags on the board through
 * two deliveries, each worth one star.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public sealed class FirstOrderTests : PlayedGameTest
{
    [Test]
    public void ANewPlayerBuildsTheMachineDeliversAndGetsTheNextOrder() => Run.Play(async () =>
    {
        await GoToBoard();
        await Player.DragCell((3, 4), (4, 4));
        await Player.DragCell((4, 4), (2, 4));
        await Player.DragCell((2, 4), (3, 5));
        var board = GameService.MainGameContainer.GameController!;
        // Single also checks that the strip holds exactly one order at this point.
        var first = board.Orders.TaskList.TaskListElements.Single().Data;
        // The wanted token is put on the board directly, so the test does not depend on what the
        // machine yields.
        board.Grid.Spawn(2, 2, TokensConfig.GetConfig(TokenType.CoffeeToGo, 3), false);
        await Player.Collect(first);
        await Wait.Seconds(3, Game.Running);
        Assert.That(PlayerDataManager.Stars, Is.EqualTo(1));
        var next = board.Orders.TaskList.TaskListElements.Single().Data;
        Assert.That(next, Is.Not.SameAs(first));

        await GoHome();
        // The reward is added while she is at home, and the tap on the block brings it onto the
        // board.
        board.RewardManager.AddReward(TrialOrders.Token("c3"));
        await GoToBoard();
        await Player.Tap("TaskRewardsBlock");
        await Player.Collect(next);
        await Wait.Seconds(3, Game.Running);
        Assert.That(PlayerDataManager.Stars, Is.EqualTo(2));
    });
}
