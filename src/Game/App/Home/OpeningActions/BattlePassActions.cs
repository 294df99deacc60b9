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
    protected override ViewParam Param => new DueViewParam(() => IsActive);
}

/// <summary>Shows the quests of the Lantern Club that are available. No action behind it runs at the same opening, even if there is no quest to show,
/// so it is the last one.</summary>
public sealed class BattlePassAvailableTasksAction : PopupOpeningAction<BattlePassAvailableTasksPopup>
{
    public override bool IsActive => BattlePassDataManager.ShowTasksPopup && !BattlePassAvailableTasksPopup.WasShown;
    public override bool PreventOther => true;

    public override Task Perform() => BattlePassDataManager.GetAvailableTasks().Count > 0 ? base.Perform() : Task.CompletedTask;
}
