using Lumora.Meta;

namespace Lumora;

// Popups about the start, the end and the quests of a season of the Lantern Club.

public sealed class BattlePassStartOpenAction : PopupOpeningAction<SeasonStartPopup>
{
    public override bool IsActive => BattlePassDataManager.ShowStartPopup && BattlePassConfig.IsEnabledAndUnlocked;
}

public sealed class BattlePassEndedOpenAction : PopupOpeningAction<SeasonEndedPopup>
{
    public override bool IsActive => BattlePassDataManager.PassData.IsKnown && BattlePassDataManager.ShowEndPopup;

    protected override bool StopsWalk => false;
}

/// <summary>Shows the quests that are available. It always ends the walk, even if there is none to show, and so it is the last action.</summary>
public sealed class BattlePassAvailableTasksAction : PopupOpeningAction<BattlePassAvailableTasksPopup>
{
    public override bool IsActive => BattlePassDataManager.ShowTasksPopup && !BattlePassAvailableTasksPopup.WasShown;
    public override bool PreventOther => true;

    public override Task Perform() => BattlePassDataManager.GetAvailableTasks().Count > 0 ? base.Perform() : Task.CompletedTask;
}
