using Lumora.Merge;

namespace Lumora.Tutorials;

// This part of the class knows the board's cells. The rest may not know any feature.
public sealed partial class TutorialHandView
{
    public void DoPointAndMoveCells((int, int) from, (int, int) to, float duration) =>
        DoPointAndMoveCells(from.Item1, from.Item2, to.Item1, to.Item2, duration);

    /// <summary>Lets the hand drag between two cells of the current board. The hand's root must stand at the origin.</summary>
    public void DoPointAndMoveCells(int fromI, int fromJ, int toI, int toJ, float duration)
    {
        var grid = GameService.CurrentGameContainer.GameController!.Grid;
        DoPointAndMove(grid.GetTokenPosition(fromI, fromJ), grid.GetTokenPosition(toI, toJ), duration);
    }
}
