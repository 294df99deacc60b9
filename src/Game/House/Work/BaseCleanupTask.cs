/*
 * Turns a tap on the pin into a payment and a saved result. Both tap handlers settle the money
 * first and then meet in Finish, which adds likes and hands the constructor's result to Complete.
 * Subclasses supply only the change in the room.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.House;

/// <summary>A task that is paid and done with one tap on its pin. Outside the default flow its mission has already paid for it.</summary>
public abstract class BaseCleanupTask(int result) : RoomTask
{
    public SingleTaskPrice Price => (SingleTaskPrice)Data.Price;

    /// <summary>
    /// With false, CanBeShowPin comes down to !IsCompleted, so the pin of a finished task stays
    /// away even when its whole pack is done.
    /// </summary>
    protected override bool IsAvailableAfterTaskPackCompleted => false;

    public override bool IsEnoughWithDiscount(int discount) => PlayerDataManager.Bucks >= DiscountManager.PriceWithDiscount(Price.Price, discount);

    protected override void PinOnClicked()
    {
        DataFolder.WriteTogether();
        if (!ConstantsConfig.IsDefaultFlow || PlayerDataManager.TrySpend(Price, GamePlacement.RoomPage_CleanupTask, CurrencyBarUpdateType.Apply))
            Finish(isDiscount: false);
        else
            ShowNotEnoughPopup(Price.Price);
    }

    protected override async Task PinOnDiscountClicked()
    {
        // No discount counts as 0 percent. The price is fixed before the ad, so what is checked
        // here is exactly what is spent afterwards.
        var price = DiscountManager.PriceWithDiscount(Price.Price, DiscountManager.GetDiscount(Data, checkExpired: false, tier: 0) ?? 0);
        if (PlayerDataManager.Bucks < price)
        {
            ShowNotEnoughPopup(price);
            return;
        }
        // The ad follows the money check, so nobody watches it for a task they can't pay; a false
        // result leaves with nothing spent.
        if (!await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.cleanup_task_discount, Pin.Transform))
            return;
        DataFolder.WriteTogether();
        PlayerDataManager.Spend(price, Currency.Bucks, GamePlacement.RoomPage_CleanupTask, CurrencyBarUpdateType.Apply);
        Finish(isDiscount: true);
    }

    private void Finish(bool isDiscount)
    {
        if (ConstantsConfig.IsDefaultFlow && Price.Likes > 0)
        {
            PlayerDataManager.Likes += Price.Likes;
            MainTopBar.Get(Currency.Likes)?.ApplyWithEffects(Pin.Position, LayerHelper.Page, 7, 0.8f, 0.5f).Forget();
        }
        RoomFlourish.Sweep(Pin.Position);
        Complete(result, isDiscount);
    }
}
