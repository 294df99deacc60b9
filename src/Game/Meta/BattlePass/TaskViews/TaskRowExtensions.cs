namespace Lumora.Meta;

/// <summary>Shows cards side by side, such as new and completed quests.</summary>
internal static class TaskRowExtensions
{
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

    /// <summary>Centres a row that fits. A longer one begins at the left, with as much space as after its end, and can be scrolled.</summary>
    public static void PlaceCards(this HorizontalListView row)
    {
        row.LeftIndent = MathF.Max(row.RightIndent, (row.MaxX - row.MinX - row.ContentLength) / 2);
        row.Show(0, ListView.AnchorPosition.StartListArea);
    }
}
