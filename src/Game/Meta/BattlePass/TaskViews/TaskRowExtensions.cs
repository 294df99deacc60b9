namespace Lumora.Meta;

/// <summary>Shows quests side by side, for the views that list new and completed ones.</summary>
internal static class TaskRowExtensions
{
    /// <summary>The space before the first card when there are three or more, in units of the world.</summary>
    private const float MinLeftIndent = 3;

    /// <summary>Adds a quest's card, invisible until the row fades in. Null for a quest that the season's record no longer has.</summary>
    public static async Task<BaseBattlePassTaskView?> AddTaskView(this HorizontalListView row, BattlePassTaskSaveData task, FadeGroup rowFade, int layer)
    {
        if (await BaseBattlePassTaskView.Create(task, layer) is not { } view)
            return null;
        view.FadeGroup.SetAlpha(0);
        row.Add(view);
        rowFade.FadeGroups.Add(view.FadeGroup);
        return view;
    }

    /// <summary>Centres one or two cards. A longer row begins at the left and can be scrolled.</summary>
    public static void PlaceCards(this HorizontalListView row)
    {
        if (row.FirstElement is not { } first)
            return;
        row.LeftIndent = row.Count < 3 ? -first.Width * row.Count / 2 - row.MinX : MinLeftIndent;
        row.Show(0, ListView.AnchorPosition.StartListArea);
    }
}
