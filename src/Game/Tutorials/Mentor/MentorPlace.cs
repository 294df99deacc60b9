using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>Where a speech may lie.</summary>
public static class MentorPlace
{
    private const float Distance = 5;

    /// <summary>Above a thing on the board, or below it where the speech would cover the orders.</summary>
    public static Vector3 Above(TokenWrapper holder)
    {
        var grid = holder.GameController.Grid;
        var distance = Distance * grid.Transform.WorldScale.Y;
        var y = holder.Token.Transform.Position.Y;
        var top = grid.ListView.Transform.Position.Y;
        return new(0, y > top ? y - distance : y + distance, 0);
    }
}
