namespace Lumora.Meta;

/// <summary>Quests side by side, as new ones and finished ones are shown.</summary>
internal static class TaskRowExtensions
{
    /// <summary>Before the first of three cards or more; fewer stand in the middle.</summary>
    private const float MinLeftIndent = 3;

    /// <summary>Its card waits unseen for the row's fade. None for a quest that is no longer in the season's record.</summary>
    public static async Task<BaseBattlePassTaskView?> AddTaskView(this HorizontalListView row, BattlePassTaskSaveData task, FadeGroup rowFade, int layer)
    {
        if (await BaseBattlePassTaskView.Create(task, layer) is not { } view)
            return null;
        view.FadeGroup.SetAlpha(0);
        row.Add(view);
        rowFade.FadeGroups.Add(view.FadeGroup);
        return view;
    }

    /// <summary>One or two cards stand in the middle; more can be pulled.</summary>
    public static void PlaceCards(this HorizontalListView row)
    {
        if (row.FirstElement is not { } first)
            return;
        row.LeftIndent = row.Count < 3 ? -first.Width * row.Count / 2 - row.MinX : MinLeftIndent;
        row.Show(0, ListView.AnchorPosition.StartListArea);
    }
}
