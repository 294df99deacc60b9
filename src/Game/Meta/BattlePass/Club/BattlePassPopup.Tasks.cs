namespace Lumora.Meta;

// The cards of the season's quests.
public sealed partial class BattlePassPopup
{
    /// <summary>The quests that have a card, or whose card is being loaded.</summary>
    private readonly HashSet<BattlePassTaskSaveData> _shownTasks = [];

    /// <summary>Adds a card for the quest, unless it has one already.</summary>
    public async Task AddTaskView(BattlePassTaskSaveData task)
    {
        if (!_shownTasks.Add(task))
            return;
        var use = Alive;
        var view = await BaseBattlePassTaskView.Create(task, Object.Layer);
        if (view == null || use.IsCancellationRequested)
        {
            AddressableRecycler.Release(view);
            return;
        }
        _tasksListView.Add(view);
        _fadeGroup.FadeGroups.Add(view.FadeGroup);
        view.Transform.SetLocalPositionZ(CardsDepth);
    }

    /// <summary>Adds the card of the endless quest that follows a collected one. The old card stays until the club closes.</summary>
    private void OnTaskBlockAdded() => AddNewTasks().Forget();

    private async Task AddNewTasks()
    {
        foreach (var task in BattlePassDataManager.GetTasks())
            await AddTaskView(task).WaitAsync(Alive);
    }

    private static void OfferCompletedTasks()
    {
        if (BattlePassDataManager.InProgress && BattlePassDataManager.GetCompletedTasks() is { Count: > 0 } completed)
            BaseMessageBox.Open<BattlePassCompletedTaskMessageBox>(new BattlePassCompletedTaskMessageBox.Params { Tasks = completed });
    }
}
