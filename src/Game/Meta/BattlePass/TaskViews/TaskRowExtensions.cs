namespace Lumora.Meta;

internal static class TaskRowExtensions
{
    /// <summary>One or two cards stand in the middle; more begin at the indent, and the row can be pulled.</summary>
    public static void PlaceCards(this HorizontalListView row, float indent)
    {
        if (row.FirstElement is not { } first)
            return;
        row.LeftIndent = row.Count < 3 ? -first.Width * row.Count / 2 - row.MinX : indent;
        row.Show(0, ListView.AnchorPosition.StartListArea);
    }
}
