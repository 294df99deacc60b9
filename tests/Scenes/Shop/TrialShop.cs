using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>The shop for scenes and tests, whatever the player's level.</summary>
public static class TrialShop
{
    public static ShopPopup Shop => BasePopup.Get<ShopPopup>()!;

    public static void Unlock()
    {
        string[] features =
        [
            FeatureNames.InGameStore, FeatureNames.GemsShopCategory, FeatureNames.BucksShopCategory, FeatureNames.EnergyShopCategory,
            FeatureNames.BoostersShopCategory, FeatureNames.TokenSaleShopCategory, FeatureNames.BundlesShopCategory,
        ];
        foreach (var feature in features)
            FeaturesUnlockDataManager.UnlockFeature(feature);
    }

    public static async Task<ShopPopup> Open(ShopCategoryType category = ShopCategoryType.None, int amount = -1)
    {
        BasePopup.Open<ShopPopup>(new ShopPopup.ShopPopupParams { Category = category, Amount = amount });
        await Wait.Until(static () => BasePopup.Top is ShopPopup { ViewState: ViewState.Opened }, Game.Running);
        return Shop;
    }

    /// <summary>Leaves only these categories in the shop of the current board.</summary>
    public static void Allow(params ShopCategoryType[] categories) => PurchaseConfig.Instance.FromJson($$"""
        { "_categoryConfigs": { "_dictionary": [{ "Key": "{{GameService.CurrentGameContainer.Id}}", "Value": { "_categoryTypes": [{{string.Join(',', categories.Select(static c => (int)c))}}] } }] } }
        """);

    /// <summary>Sells the picnic's energy on this board, as if the picnic ran on it.</summary>
    public static void SellEventEnergy()
    {
        TrialPicnic.Start(settings: """
            { "_energyShopConfig": {
              "_currencySlots": [{ "_id": "shells", "_resource": [100, "EventEnergy"], "_nameKey": "Popup/Shop/EventEnergy", "_spriteName": "shell_Pail" }],
              "_slots": [{ "_tokenType": "Energy", "_level": 1, "_purchasesPerDay": 1 }, { "_tokenType": "Energy", "_level": 2, "_cost": 2, "_purchasesPerDay": 2 }]
            } }
            """);
        Allow(ShopCategoryType.Gems, ShopCategoryType.EventEnergy);
    }

    /// <summary>Shows the category of chests on the page, because no tab of the shop has it.</summary>
    public static LootBoxesShopCategoryView ShowLootBoxes()
    {
        var view = ShopPool.Get<LootBoxesShopCategoryView>(LootBoxesShopCategoryView.PoolKey, new Vector3(0, -8, -5))!;
        view.Object.SetLayer(LayerHelper.Page, withChildren: true);
        view.Setup(new());
        return view;
    }

    /// <summary>Taps a button, and waits until the shop takes touches again.</summary>
    public static async Task TapAndWait(this Player player, Component button)
    {
        await player.Tap(Player.PlaceOf(button.Object));
        await Settle();
    }

    public static async Task Settle()
    {
        await Wait.Seconds(0.6, Game.Running);
        await Wait.Until(static () => Scene.FindFirst<Blocker>() == null, Game.Running);
    }
}
