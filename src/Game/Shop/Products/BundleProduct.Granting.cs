using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Shop;

public partial class BundleProduct
{
    private const float EffectSeconds = 3;

    /// <summary>Asks the store, and pays currencies and tokens. Looks are left to whoever shows them.</summary>
    /// <returns>Whether it was bought; then the effects have had their time.</returns>
    public async Task<bool> Purchase(PurchaseReason reason, Vector3[] currencyIconPositions, GamePlacement placement, bool hideBarAfterPurchase)
    {
        if (!(await PurchaseManager.Purchase(this, reason)).IsSuccess)
            return false;
        await ApplyWithEffects(CurrencySlots, Slots, currencyIconPositions, placement, hideBarAfterPurchase);
        return true;
    }

    /// <summary>Everything is credited inside the call, the tokens to the board in use. The task only gives the flights their time.</summary>
    /// <param name="currencyIconPositions">Where each currency's flight starts. One without a place only counts up.</param>
    /// <param name="hideBarAfterPurchase">The counters go back to the page afterwards.</param>
    public static Task ApplyWithEffects(List<CurrencySlot> currencySlots, List<Slot> slots, Vector3[] currencyIconPositions, GamePlacement placement, bool hideBarAfterPurchase)
    {
        DataFolder.WriteTogether();
        PlayerDataManager.Adjust(currencySlots, placement, CurrencyBarUpdateType.None);
        foreach (var slot in slots)
            for (var i = 0; i < slot.Amount; i++)
                GameService.CurrentGameContainer.MergeRewardManager.AddReward(new(slot.TokenType, slot.Level));

        foreach (var (i, slot) in currencySlots.Index())
            if (i < currencyIconPositions.Length)
                BoughtCurrencyFlight.Play(slot.Currency, slot.Amount, currencyIconPositions[i], LayerHelper.MessageBox, hideBarAfterPurchase).Forget();
            else
                MainTopBar.CatchUp(slot.Currency);
        return Wait.Seconds(EffectSeconds, Game.Running);
    }
}
