namespace Lumora.Meta;

// The cards of the season's quests.
public sealed partial class BattlePassPopup
{
    /// <summary>Those that have a card, or whose card is on its way.</summary>
    private readonly HashSet<BattlePassTaskSaveData> _shownTasks = [];

    /// <summary>Each gets one card.</summary>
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

    /// <summary>An endless quest was collected, and another has taken its place. The old card stays until the club closes.</summary>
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
