namespace Lumora.Meta;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class LevelUpPopup : Popup;
public sealed class CollectionsPopup : Popup;
public sealed class DailyRewardPopup : Popup;
public sealed class DailyChallengePopup : Popup;
public sealed class MailPopup : Popup;
public sealed class RewardBoostPopup : Popup;
public sealed class BattlePassPopup : Popup;
public sealed class BattlePassAvailableTasksPopup : Popup;
public sealed class BattlePassTaskRewardMessageBox : MessageBox;
public sealed class BattlePassPurchaseMessageBox : MessageBox
{
    protected override bool BlurPopup => true;
}
public sealed class BattlePassCompletedTaskMessageBox : MessageBox;
public sealed class ExtraRewardMessageBox : MessageBox
{
    protected override bool BlurPopup => true;
}
public sealed class MilestoneReachedMessageBox : MessageBox;
