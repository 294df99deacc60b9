using Lumora.Merge;

namespace Lumora.Tutorials;

// The board's cells: all else about the hand stands below the features.
public sealed partial class TutorialHandView
{
    public void DoPointAndMoveCells((int, int) from, (int, int) to, float duration) =>
        DoPointAndMoveCells(from.Item1, from.Item2, to.Item1, to.Item2, duration);

    /// <summary>From one cell of the current board to another, each by column and row. The hand's root stands at the origin.</summary>
    public void DoPointAndMoveCells(int fromI, int fromJ, int toI, int toJ, float duration)
    {
        var grid = GameService.CurrentGameContainer.GameController!.Grid;
        DoPointAndMove(grid.GetTokenPosition(fromI, fromJ), grid.GetTokenPosition(toI, toJ), duration);
    }
}
