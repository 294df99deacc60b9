using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Shop;

public partial class BundleProduct
{
    private const float EffectSeconds = 3;

    /// <summary>Sells the bundle for money, and pays its currencies and tokens. Its looks come from <see cref="OfferLooks"/>.</summary>
    /// <returns>Whether the bundle was bought. The task then ends after the effects.</returns>
    public async Task<bool> Purchase(PurchaseReason reason, Vector3[] currencyIconPositions, GamePlacement placement, bool hideBarAfterPurchase)
    {
        if (!(await PurchaseManager.Purchase(this, reason)).IsSuccess)
            return false;
        await ApplyWithEffects(CurrencySlots, Slots, currencyIconPositions, placement, hideBarAfterPurchase);
        return true;
    }

    /// <summary>Credits everything at once, the tokens to the current board. The task only waits for the flights.</summary>
    /// <param name="currencyIconPositions">Where the flight of each currency starts. One without a place only counts up.</param>
    /// <param name="hideBarAfterPurchase">Whether the counters go back to the page afterwards.</param>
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
