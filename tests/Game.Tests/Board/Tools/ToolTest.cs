using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>The base of tests with tokens that are dragged onto others, or onto which others are dragged.</summary>
public abstract class ToolTest : InfoPanelTest
{
    /// <summary>The saved tokens in alphabetical order, without the shoes that fill a full board.</summary>
    protected static string Things => string.Join(' ', Saved.GetTokens().Where(static t => t.Type != TokenType.Shoes).Select(static t => $"{t.Type}{t.Level}").Order(StringComparer.Ordinal));

    protected static string Queued => string.Join(' ', GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Select(static r => $"{r.TokenType}{r.TokenLevel}"));
    protected static bool IsBlocked => Scene.FindFirst<Blocker>() != null;

    /// <summary>The columns of the first row that are dimmed to half.</summary>
    protected string Dimmed => string.Concat(Grid.Holders.Where(static h => h is { J: 0, Token: Token { Icon: var icon } } && Math.Abs(icon.Icon.Color.A / icon.BaseAlpha - 0.5f) < 0.01f).Select(static h => h.I));

    /// <summary>Saves a board that begins with these tokens and has a shoe on every other cell.</summary>
    protected static void SaveFull(string row)
    {
        var words = row.Split(' ').Concat(Enumerable.Repeat("Shoes1", MergeGrid.CurrentGridWidth * MergeGrid.CurrentGridHeight - row.Split(' ').Length));
        TrialBoard.Save([.. words.Chunk(MergeGrid.CurrentGridWidth).Select(static cells => string.Join(' ', cells))]);
    }

    /// <summary>Lifts the token of that column and holds it over an empty cell below, until the dimming is over.</summary>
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
