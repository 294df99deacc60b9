using Lumora.Meta;

namespace Lumora.Playthrough;

// The club's quests: new ones, those that are done, and what these have paid.

public sealed class ClubNewQuestsScreen : KnownScreen<BattlePassAvailableTasksPopup>
{
    public override async Task Show(Tour tour)
    {
        ClubScreen.Begin(points: 0);
        await tour.OpenPopup<BattlePassAvailableTasksPopup>(rest: 2);
    }
}

public sealed class ClubDoneQuestsScreen : KnownScreen<BattlePassCompletedTaskMessageBox>
{
    public override async Task Show(Tour tour)
    {
        ClubScreen.Begin(points: 0);
        BaseMessageBox.Open<BattlePassCompletedTaskMessageBox>(new BattlePassCompletedTaskMessageBox.Params { Tasks = BattlePassDataManager.GetAvailableTasks() });
        await tour.Picture<BattlePassCompletedTaskMessageBox>(rest: 2);
    }
}

public sealed class ClubPointsScreen : KnownScreen<BattlePassTaskRewardMessageBox>
{
    public override Task Show(Tour tour)
    {
        BaseMessageBox.Open<BattlePassTaskRewardMessageBox>(new BattlePassTaskRewardMessageBox.BattlePassRewardParam { Amount = 75 });
        return tour.Picture<BattlePassTaskRewardMessageBox>(rest: 0.5);
    }

    /// <summary>Waits, because the box closes by itself.</summary>
    protected override Task Play(SensiblePlayer she, BattlePassTaskRewardMessageBox view) => she.Idle("seconds watching lanterns fly");
}
