using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Meta;

// The sale of the gold ticket, and what the ticket brings.
public sealed partial class BattlePassDataManager
{
    private const int EnergyParticles = 7;

    /// <summary>Sells a gold ticket for money.</summary>
    /// <param name="energyIcon">The place from which the ticket's energy flies to its counter.</param>
    /// <returns>Whether the ticket was bought.</returns>
    public static async Task<bool> PurchaseTicket(bool isCool, PurchaseReason reason, Transform? energyIcon = null)
    {
        if ((isCool ? CoolTicketProduct : TicketProduct) is not { } product || !(await PurchaseManager.Purchase(product, reason)).IsSuccess)
            return false;
        OnTicketPurchased(isCool, energyIcon);
        return true;
    }

    /// <summary>
    /// Hands over all that a paid ticket brings, within this frame. It counts for the season that runs or whose end is still to be claimed, and
    /// otherwise for the next one.
    /// </summary>
    public static void OnTicketPurchased(bool isCool, Transform? energyIcon = null)
    {
        DataFolder.WriteTogether();
        var energy = MainBoard.MergeDataManager.EnergyController;
        energy.ApplyScaleBonus(BattlePassConfig.EnergyScaleBonus);
        PlayerDataManager.Receive(BattlePassConfig.EnergyRefillAmount, Currency.Energy, GamePlacement.BattlePassPurchaseMessageBox, CurrencyBarUpdateType.None);

        var pass = PassData;
        var counts = !EmptyDates && !pass.IsTicketPurchased && (!pass.IsOnCooldown || IsClaimDue);
        if (counts)
            pass.IsTicketPurchased = true;
        else
            pass.HasNextTicket = true;
        if (isCool && BattlePassConfig.ParentEnabled)
        {
            if (counts && !pass.IsOnCooldown)
                SpawnParent();
            else
                pass.HasNextParent = true;
        }
        Instance.Save();

        if (energyIcon != null)
            BoughtCurrencyFlight.Play(Currency.Energy, EnergyParticles, energyIcon.Position, LayerHelper.MessageBox, returnsToPage: false).Forget();
        else
            MainTopBar.CatchUp(Currency.Energy);
        if (!counts)
            return;
        TicketPurchased.Raise();
        TellNotifications();
        AnalyticsDataManager.OnBattlePassUpgraded(GetReachedLevel(), MinutesPassed);
    }

    private static void SpawnParent()
    {
        PassData.HasParent = true;
        MainBoard.MergeRewardManager.AddReward(new(TokenType, TokenLevel));
    }

    private static void RemoveParent()
    {
        MainBoard.RemoveTokens(TokenType);
        var saved = MainBoard.MergeDataManager;
        if (saved.StorageData.Tokens.FindIndex(static cell => cell.Token.Type == TokenType) is >= 0 and var stored)
            saved.RemoveFromStorageAt(stored);
        MainBoard.TaskRewardsDataManager.TryRemoveReward(TokenType);
    }

    private static void OnUndeliveredFound(PurchaseDataManager.DeferredProduct goods)
    {
        if (goods.BattlePassGoldenTicket)
            OnTicketPurchased(PurchaseManager.GetProductByInternalId<BattlePassTokenProduct>(goods.InternalId) is { HasExtraParent: true });
    }
}
