using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>Offers for scenes and tests, whatever the player's level.</summary>
public static class TrialOffers
{
    public const string Picnic = "BeachPicnic";

    public static string Live => string.Join(' ', OfferManager.SortedAvailableOffers.Select(static offer => offer.OfferId));
    public static SpecialOfferPopup? Shown => BasePopup.Top as SpecialOfferPopup;

    public static OfferProduct Offer(string id) => PurchaseManager.GetProductByInternalId<OfferProduct>(id)!;

    /// <summary>Unlocks features, including those that the settings do not list.</summary>
    public static void Unlock(params string[] features)
    {
        foreach (var feature in features)
        {
            if (!FeaturesUnlockDataManager.IsFeatureAvailable(feature))
                FeaturesUnlockConfig.TriggersData[feature] = FeaturesUnlockConfig.TriggersData[FeatureNames.StarterPack_3];
            FeaturesUnlockDataManager.UnlockFeature(feature);
        }
    }

    public static void StartPicnic() => TrialPicnic.Start();

    /// <summary>Shows the category of special offers on the page, because no tab of the shop has it.</summary>
    public static SpecialOffersCategoryView ShowCategory()
    {
        var view = ShopPool.Get<SpecialOffersCategoryView>(SpecialOffersCategoryView.PoolKey, new Vector3(0, 0, -20))!;
        view.Object.SetLayer(LayerHelper.Page, withChildren: true);
        view.Setup(new());
        view.BecomeEmpty += static empty => ShopPool.Release(empty);
        return view;
    }

    public static async Task Pass(double hours)
    {
        Player.SetDate(Clock.UtcNow.AddHours(hours));
        await Wait.Seconds(2, Game.Running);
    }

    public static async Task<SpecialOfferPopup> AwaitPopup()
    {
        await Wait.Until(static () => Shown is { ViewState: ViewState.Opened }, Game.Running);
        await TrialShop.Settle();
        return Shown!;
    }

    /// <summary>Leaves the offer that is about to show itself, as it does when the picnic's board first opens.</summary>
    public static async Task TurnDown()
    {
        await AwaitPopup();
        await Popup.CloseAllAsync();
    }

    public static async Task Buy(this Player player, SpecialOfferView card)
    {
        await player.Tap(Player.PlaceOf(card.PurchaseButton.Object));
        await TrialStore.Buy(player);
        await TrialShop.Settle();
        await TrialShop.Settle();
    }
}
