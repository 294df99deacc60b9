namespace Lumora.Meta;

// Each block of quests has a card class of its own, because the recycler tells cards apart by their class.

public sealed class BattlePassDailyTaskView : BaseBattlePassTaskView;

/// <summary>The card of the endless quest.</summary>
public sealed class BattlePassGrindTaskView : BaseBattlePassTaskView;

/// <summary>The card of a bonus quest. Until all daily quests are completed, it says that they open it.</summary>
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
