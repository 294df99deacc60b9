using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>The card of a premium quest, which is counted for everybody but pays only with the ticket. Without it a tap offers the ticket.</summary>
public sealed class BattlePassPremiumTaskView : BaseBattlePassTaskView, IClickable, IPressable
{
    /// <summary>The animation of a press. Its hidden state is the pressed look.</summary>
    [Stored] private BaseUiAnimation _scaleAnimation = null!;
    /// <summary>The lock that takes the place of the picture until the ticket is bought.</summary>
    [Stored] private SceneObject _lock = null!;

    protected override bool CanBeCompleted => BattlePassDataManager.IsTicketPurchased;

    public override Task Init(BattlePassTaskSaveData data, BattlePassTaskProgressData progressData, int layer)
    {
        var icon = base.Init(data, progressData, layer);
        Icon.Object.SetActive(BattlePassDataManager.IsTicketPurchased);
        _lock.SetActive(!BattlePassDataManager.IsTicketPurchased);
        _scaleAnimation.Show();
        return icon;
    }

    /// <summary>Shows the quest without its lock, after the ticket was bought.</summary>
    public void Unlock()
    {
        if (BattlePassDataManager.TasksData?.Progresses.GetValueOrDefault(Data.SaveId) is { } progress)
            Init(Data, progress, Object.Layer).Forget();
    }

    public void OnClick()
    {
        if (!BattlePassDataManager.IsTicketPurchased)
            BaseMessageBox.Open<BattlePassPurchaseMessageBox>(new PurchaseViewParam { IsUserCaused = true });
    }

    public void OnDown(InputPoint point) => _scaleAnimation.DoHide(0).Forget();
    public void OnUp(InputPoint point) => _scaleAnimation.DoShow(0).Forget();
}
