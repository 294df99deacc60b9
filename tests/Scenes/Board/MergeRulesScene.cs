/*
 * Checks that tokens an order needs stay unmerged until a tutorial step is completed, and that a
 * high merge drops a coin. Build takes the step back, saves three rows, opens the board and then
 * adds the order. Play drags the same pair before and after the Lesson button.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>A beginner's board: the order's paper cups do not merge until the lesson is done. High merges drop a coin.</summary>
public sealed class MergeRulesScene : TestScene
{
    private GameController _board = null!;

    public override async Task Play(Player player)
    {
        // Cells are given as column and row, so this drags the first c3 onto its neighbour.
        // Afterwards ". c4" shows that the result lies in the target cell.
        await player.DragCell((0, 0), (1, 0));
        await Wait.Seconds(1, Game.Running);
        Expect(_board.Row(0) == "c3 c3", "the cups are held back");
        await player.Tap("Do Lesson");
        await player.DragCell((0, 0), (1, 0));
        Expect(_board.Row(0) == ". c4", "now they merge");
        await player.DragCell((0, 2), (1, 2));
        Expect(_board.Grid.FindAll(TokenType.Bucks, 1).Count == 1, "the watch drops a coin");
    }

    protected override void Build()
    {
        StartupManager.InitOnLoad();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BucksDrop, forced: true);
        TutorialDataManager.RemoveTutorialStep(TutorialId.Decor);
        TrialBoard.Save("c3 c3", "c2 c2", "a4 a4 a4 a4");
        Show("Trials/Board/Wall", default);
        _board = TrialBoard.Open();
        TrialOrders.Add("c3 c2");
        AddButton("Lesson", new(0, 13, -5), static () => TutorialDataManager.CompleteTutorialStep(TutorialId.Decor));
    }
}
