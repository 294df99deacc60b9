using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>For the tokens that are dragged onto others, or that others are dragged onto.</summary>
public abstract class ToolTest : InfoPanelTest
{
    /// <summary>All that is saved, but for the filling of a full board, in the order of the alphabet.</summary>
    protected static string Things => string.Join(' ', Saved.GetTokens().Where(static t => t.Type != TokenType.Shoes).Select(static t => $"{t.Type}{t.Level}").Order(StringComparer.Ordinal));

    protected static string Queued => string.Join(' ', GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Select(static r => $"{r.TokenType}{r.TokenLevel}"));
    protected static bool IsBlocked => Scene.FindFirst<Blocker>() != null;

    /// <summary>The columns of the first row that are dimmed to half.</summary>
    protected string Dimmed => string.Concat(Grid.Holders.Where(static h => h is { J: 0, Token: Token { Icon: var icon } } && Math.Abs(icon.Icon.Color.A / icon.BaseAlpha - 0.5f) < 0.01f).Select(static h => h.I));

    /// <summary>Every other cell holds a shoe.</summary>
    protected static void SaveFull(string row)
    {
        var words = row.Split(' ').Concat(Enumerable.Repeat("Shoes1", MergeGrid.CurrentGridWidth * MergeGrid.CurrentGridHeight - row.Split(' ').Length));
        TrialBoard.Save([.. words.Chunk(MergeGrid.CurrentGridWidth).Select(static cells => string.Join(' ', cells))]);
    }

    /// <summary>Holds the token of that column over an empty cell below, until the dimming is over.</summary>
    protected void PickUp(int i)
    {
        Point(PointerPhase.Down, i, 0);
        Point(PointerPhase.Moved, i, 3);
        Pass(0.3);
    }

    protected void HoverOver(int i)
    {
        Point(PointerPhase.Moved, i, 0);
        Pass(0.1);
    }

    protected void DropOn(int i)
    {
        HoverOver(i);
        Point(PointerPhase.Up, i, 0);
    }
}
