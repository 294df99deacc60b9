using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>A small offer for gems. The player opens and buys it only when it is cheap beside the gems in hand.</summary>
public sealed class DynamicOfferScreen : KnownScreen<DynamicOffersPopup>
{
    /// <summary>How many times the price of an offer the player must have in gems, beside what a refill of energy costs.</summary>
    private const int Plenty = 4;

    /// <summary>The offer's tile on the board if the player wants what it shows, or null.</summary>
    public static BaseButton? Wanted => Tile is { Offer: { TimeLeft.TotalSeconds: > 5 } offer, Button.Object.Active: true } tile && IsWorthIt(offer) && !SensiblePlayer.IsHeldUp ? tile.Button : null;

    private static DynamicOfferNotificationView? Tile => GameService.CurrentGameContainer.GameController?.GetMechanics<TasksMechanics>()?.NotificationViewsHandler?.DynamicOfferNotification;

    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.PlayButton!);
        await SensiblePlayer.Await("The board does not open", static () => SensiblePlayer.Facing is MergePage);
        foreach (var id in new[] { "bucks_pocket", "rakes" })
        {
            var offer = DynamicOffersBuilder.GetOffer(DynamicOffersConfig.Datas.Single(data => data.OfferId == id));
            await offer.RecalculateData();
            DynamicOffersManager.Begin(offer);
            await tour.Picture<MergePage>(id, rest: 2);
            await tour.She.Follow(Tile!.Button);
            await tour.Picture<DynamicOffersPopup>(id, rest: 2);
            await tour.She.Leave(BasePopup.Top!);
            DynamicOffersManager.Expire();
        }
    }

    protected override Task Play(SensiblePlayer she, DynamicOffersPopup view)
    {
        if (SensiblePlayer.IsHeldUp)
            return Wait.RealSeconds(0.3, Game.Running);
        var gems = PlayerDataManager.Gems;
        return IsWorthIt(view.Offer)
            ? she.Do(Deeds.SmallOffer, view.Offer.Data.OfferId, 1, () => she.Hand.Tap("Container/Buy"), () => PlayerDataManager.Gems < gems)
            : she.Leave(view);
    }

    private static bool IsWorthIt(BaseDynamicOffer offer) =>
        offer is not PowerUpDynamicOffer && PlayerDataManager.Gems >= Plenty * offer.GemsPrice + ConstantsConfig.EnergyPurchasePrices[0];
}
