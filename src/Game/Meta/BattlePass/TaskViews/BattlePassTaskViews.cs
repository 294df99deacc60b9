namespace Lumora.Meta;

// The blocks' own cards. The recycler tells them apart by their class.

public sealed class BattlePassDailyTaskView : BaseBattlePassTaskView;

/// <summary>The endless quest.</summary>
public sealed class BattlePassGrindTaskView : BaseBattlePassTaskView;

/// <summary>Says what opens it until all daily quests are done.</summary>
public sealed class BattlePassBonusTaskView : BaseBattlePassTaskView
{
    [Stored] private SceneObject _commonContainer = null!, _lockedContainer = null!;

    public override Task Init(BattlePassTaskSaveData data, BattlePassTaskProgressData progressData, int layer)
    {
        var icon = base.Init(data, progressData, layer);
        var isOpen = BattlePassDataManager.AllDailyQuestsCompleted();
        _commonContainer.SetActive(isOpen);
        _lockedContainer.SetActive(!isOpen);
        return icon;
    }
}
