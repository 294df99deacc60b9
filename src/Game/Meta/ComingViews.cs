namespace Lumora.Meta;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class BattlePassPopup : Popup, IComingView;
public sealed class BattlePassAvailableTasksPopup : Popup, IComingView;
public sealed class BattlePassTaskRewardMessageBox : MessageBox, IComingView;
public sealed class BattlePassPurchaseMessageBox : MessageBox, IComingView
{
    protected override bool BlurPopup => true;
}
public sealed class BattlePassCompletedTaskMessageBox : MessageBox, IComingView;
public sealed class ExtraRewardMessageBox : MessageBox, IComingView
{
    protected override bool BlurPopup => true;
}
