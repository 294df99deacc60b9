using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

// The sale of currency packs. The shop may be closed from outside while the store or a video has the screen, and the player gets the pack all the
// same.
public sealed partial class ShopPopup
{
    /// <summary>Takes a price, or scrolls the open shop to where the currency is sold. What is bought is saved in the same write.</summary>
    internal static bool TrySpend(int price, Currency currency, GamePlacement placement)
    {
        DataFolder.WriteTogether();
        if (PlayerDataManager.TrySpend(price, currency, placement, CurrencyBarUpdateType.Apply))
            return true;
        Sounds.Merge.board_full.PlaySound();
        if (Top is ShopPopup)
            Offer(currency);
        return false;
    }

    private static GamePlacement? PlacementOf(Currency currency) => currency switch
    {
        Currency.Bucks => ConstantsConfig.ReplaceBucksForDollarsWithBucksForGems ? GamePlacement.ShopPopup_GemsToBucks : GamePlacement.ShopPopup_Bucks,
        Currency.Gems => GamePlacement.ShopPopup_Gems,
        Currency.Energy => GamePlacement.ShopPopup_Energy,
        Currency.EventEnergy => GamePlacement.ShopPopup_EventEnergy,
        _ => null,
    };

    private static bool PayWithGems(CurrencyShopItem item, int price)
    {
        if (!TrySpend(price, Currency.Gems, GamePlacement.ShopPopup_GemsToBucks))
            return false;
        if (item.Product!.Currency != Currency.Bucks)
        {
            var board = GameService.CurrentGameContainer.MergeDataManager;
            // The order matters: while the free refill is still there, the price does not climb.
            board.EnergyPurchased();
            if (board.EnergyFreeRecharges > 0)
                board.SpendFreeEnergyCharge();
        }
        item.Panel.UpdatePrice();
        return true;
    }

    // The event also comes from cards in the flow popup, which sells them itself.
    private void OnCurrencyShopItemClick(CurrencyShopItem item)
    {
        if (Top == this && ViewState == ViewState.Opened && item.Product is { } pack)
            Sell(item, pack).Forget();
    }

    private async Task Sell(CurrencyShopItem item, CurrencyPackProduct pack)
    {
        if (PlacementOf(pack.Currency) is not { } placement)
        {
            Log.Warning($"[Shop] The pack \"{pack.Id}\" is not sold: the shop does not pay out {pack.Currency}.");
            return;
        }
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var (opening, from, free) = (Alive, item.PicturePosition, item.FreePanel.FreePackController);
        var amount = pack is FreePackProduct gift ? gift.GetRewardAmount(item.IsAd) : pack.Amount;
        if (!await Pay(item, pack, free))
            return;
        DataFolder.WriteTogether();
        PlayerDataManager.Receive(amount, pack.Currency, placement, CurrencyBarUpdateType.None);
        free?.OnRewardCollected();
        if (opening.IsCancellationRequested)
        {
            MainTopBar.CatchUp(pack.Currency);
            return;
        }
        await BoughtCurrencyFlight.Play(pack.Currency, amount, from, LayerHelper.Popup, returnsToPage: false);
        if (!opening.IsCancellationRequested && HasWhatItWasOpenedFor())
            Close();
    }

    private async Task<bool> Pay(CurrencyShopItem item, CurrencyPackProduct pack, FreePackController? free) =>
        free is not null ? !free.IsOnCooldown && (!item.IsAd || await AdsManager.ShowRewardWithMessage(item.FreePanel.Placement, item.Transform, rise: 0))
        : CurrencyPackPanel.GetGemsPrice(pack) is { } gems ? PayWithGems(item, gems)
        : (await PurchaseManager.Purchase(pack, ViewParam.Reason)).IsSuccess;

    private bool HasWhatItWasOpenedFor() => ViewParam.Amount != -1 && ViewParam.Category switch
    {
        ShopCategoryType.Bucks => PlayerDataManager.Bucks >= ViewParam.Amount,
        ShopCategoryType.Gems => PlayerDataManager.Gems >= ViewParam.Amount,
        _ => true,
    };
}
