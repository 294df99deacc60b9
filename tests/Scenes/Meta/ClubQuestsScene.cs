/*
 * Checks that spending gems moves a quest forward and that new and finished quests are announced.
 * ClubQuestKeys sets up the quests, the season and the gems, opens the board, and from then on
 * turns keys 1 to 3 into calls of the game. Play presses the same keys and looks for the texts
 * that follow. The two classes share nothing but the keys and the numbers of the configuration, so
 * a change to either must be made in both.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>The Lantern Club's quests over the board: nine gems to spend, three merges to make. Key 1 spends three gems, 2 shows the quests as new
/// ones, and 3 those that are done.</summary>
public sealed class ClubQuestsScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(ClubQuestKeys)).Add<ClubQuestKeys>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        await Press(Key.D1);
        // A press spends 3 gems of the 9 in the quest's Condition, so one press gives 3/9 and
        // three give 9/9.
        await player.See("3/9");
        await Press(Key.D1);
        await Press(Key.D1);
        await player.See("9/9");
        await Wait.Seconds(4, Game.Running);
        await Press(Key.D2);
        await player.See("New quests!");
        await Press(Key.Escape);
        await Press(Key.D3);
        await player.See("Quests done!");
        await Press(Key.Escape);
        // The 25 is the Reward that the configuration below gives to either quest.
        await player.See("+25");
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);

        // The pause lets OnUpdate see this press before the next one, which matters where the same
        // key is pressed twice in a row.
        static Task Press(Key key)
        {
            Player.Press(key);
            return Wait.Seconds(1, Game.Running);
        }
    }
}

public sealed class ClubQuestKeys : ShortStart
{
    protected override void Begin()
    {
        // Replaces the configured tasks before the season starts, so that the counts and rewards
        // Play looks for are known: no grind tasks, and two daily ones with a single milestone
        // each.
        BattlePassConfig.Instance.FromJson("""
            { "_premiumTasksEnabled": false, "_tasks": { "GrindTasks": [], "DailyTasks": { "_taskType": "Daily", "_duration": 1440, "_blockCount": 2, "_tasks": [
                { "Id": "Gems", "TicketType": "SpendGems", "Milestones": [{ "Condition": 9, "Reward": 25 }] },
                { "Id": "Merges", "TicketType": "Merge", "Milestones": [{ "Condition": 3, "Reward": 25 }] }] } } }
            """);
        TrialFeatures.SwitchOn(GameService.MainGameContainer.GameController!);
        TrialFeatures.StartPass();
        // The stock that key 1 draws on; Play spends 9 of these 100.
        PlayerDataManager.Receive(100, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.Apply);
        TransitionManager.OpenPage<MergePage>();
    }

    protected override void OnUpdate()
    {
        // Keys do nothing until the board is open, nor while another page is.
        if (!BasePage.IsOpened<MergePage>())
            return;
        if (Input.WentDown(Key.D1))
            PlayerDataManager.Spend(3, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.Apply);
        if (Input.WentDown(Key.D2))
            BasePopup.Open<BattlePassAvailableTasksPopup>();
        if (Input.WentDown(Key.D3))
            BaseMessageBox.Open<BattlePassCompletedTaskMessageBox>(new BattlePassCompletedTaskMessageBox.Params { Tasks = BattlePassDataManager.GetCompletedTasks() });
    }
}
