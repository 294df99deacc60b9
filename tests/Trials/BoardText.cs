using System.Text;
using Lumora.Merge;

namespace Lumora.Trials;

/// <summary>Writes a board as text, for the messages of failing tests.</summary>
public static class BoardText
{
    /// <summary>The rows of the board, its energy, and the time to the next unit of that.</summary>
    public static string Of(GameContainer container)
    {
        var cells = container.MergeDataManager.GetTokens().ToLookup(static token => (token.I, token.J), Of);
        var rows = Enumerable.Range(0, MergeGrid.CurrentGridHeight)
            .Select(j => Enumerable.Range(0, MergeGrid.CurrentGridWidth).Select(i => string.Join('+', cells[(i, j)].DefaultIfEmpty("."))).ToArray()).ToArray();
        var width = rows.SelectMany(static row => row).Max(static cell => cell.Length);
        var text = new StringBuilder();
        foreach (var row in rows)
            text.Append(string.Join(' ', row.Select(cell => cell.PadRight(width))).TrimEnd()).Append('\n');
        return text.Append(Of(container.MergeDataManager.EnergyController)).ToString();
    }

    /// <summary>The token as "Pie:2", in a web "(Pie:2)", in a box "[Pie:2]", in a bubble "{Pie:2}".</summary>
    public static string Of(TokenData token) => token.Modifier switch
    {
        LockedTokenModifier => $"({token.Type}:{token.Level})",
        BoxedTokenModifier => $"[{token.Type}:{token.Level}]",
        IBubbleTokenModifier => $"{{{token.Type}:{token.Level}}}",
        _ => $"{token.Type}:{token.Level}",
    };

    /// <summary>The energy as "8/100, next in 50 s", or "140/100" when no more is due.</summary>
    public static string Of(EnergyController energy) => $"{energy.Amount}/{energy.MaxEnergy}"
        + (energy.DataManager.RecoverDateTime == DateTime.MaxValue ? "" : $", next in {(long)(energy.RecoverDateTime - EnergyController.Now).TotalSeconds} s");
}
