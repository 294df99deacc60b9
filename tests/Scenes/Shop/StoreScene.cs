/*
 * Sells one product of each class from a catalogue of its own and shows the outcome in a title.
 * Build loads the catalogue, starts the purchase managers, prepares the shell and adds a button
 * for each product and one that makes the next purchase fail. A tap goes through Buy, and the
 * PurchaseCompleted event brings the result back to the title. Play buys everything once, then
 * checks the count, the gems and a failure.
 */
using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>One product of each class, a button for each, and a switch for what goes wrong.</summary>
public sealed class StoreScene : TestScene
{
    /// <summary>
    /// Here "$type" selects the product class and "_id" becomes the label of the button. Play
    /// relies on the contents: it expects twelve products, and 85 gems from the bundles. A new
    /// product changes the first number, and one that pays gems as a bundle changes the second.
    /// </summary>
    public const string Catalogue = """
        { "_products": [
          { "$type": "CurrencyPackProduct", "_id": "Pack", "_referencePrice": 4.99, "_resource": [100, "Bucks"], "_nameKey": "CurrencyShopCategory/PileBucks", "_spriteName": "bucks_Suitcase" },
          { "$type": "FreePackProduct", "_id": "Free", "_resource": [5, "Gems"], "_nameKey": "CurrencyShopCategory/FreeGems", "_spriteName": "free_gems",
            "_freeRewardAmount": 5, "_adRewardAmount": 3, "_adTimer": "01:30:05" },
          { "$type": "BundleProduct", "_id": "Bundle", "_referencePrice": 9.99, "_title": "Picnic",
            "_currencySlots": [["Gems", 30], ["Energy", 50], ["Bucks", 200]], "_slots": [["Pie", 2, 3, "custom", "Elsewhere"]] },
          { "$type": "SpecialOfferProduct", "_id": "Offer", "OfferId": "Welcome", "_referencePrice": 1.99, "_title": "Welcome", "BoughtOfferIds": ["Hoops"], "NotBoughtOfferIds": [],
            "_currencySlots": [["Gems", 40]], "_slots": [["Pie", 3, 2]], "_skinSlots": [["Dungarees", 1]] },
          { "$type": "EventSpecialOfferProduct", "_id": "Event", "OfferId": "Hoops", "_referencePrice": 2.99, "_title": "Hoops", "_currencySlots": [["Energy", 80]] },
          { "$type": "StarterPackProduct", "_id": "Starter", "OfferId": "Stash", "Duration": 24, "_referencePrice": 0.99, "_title": "Stash", "_currencySlots": [["Stars", 2]] },
          { "$type": "NoAdsProduct", "_id": "No ads", "_type": "NonConsumable", "_referencePrice": 5, "_title": "No ads" },
          { "$type": "GiftProduct", "_id": "Gift", "_referencePrice": 3.99, "_title": "Gift", "_currencySlots": [["Gems", 15]] },
          { "$type": "PiggyBankThresholdProduct", "_id": "Bank", "_referencePrice": 2.99, "_resource": [150, "Gems"] },
          { "$type": "BattlePassTokenProduct", "_id": "ticket_club", "_referencePrice": 4.99 },
          { "$type": "AdditionalGridEventTicketProduct", "_id": "ticket_picnic", "_referencePrice": 4.99 },
          { "$type": "MergeCatchEventTrophyRoadTicketProduct", "_id": "ticket_butterflies", "_referencePrice": 2.99 }
        ] }
        """;

    private Text _result = null!;

    protected override void Build()
    {
        TopBarScene.UnlockAll();
        // The catalogue is loaded before the managers start and before the buttons are made from
        // its products.
        PurchaseConfig.Instance.FromJson(Catalogue);
        PurchaseManager.Init();
        PurchaseDataManager.Init();
        ShellScene.Prepare();
        BasePage.Open<BoardPage>();

        _result = Show("Toolkit/Title", new(0, 7.5f, -3)).GetBelow<Text>()!;
        _result.Value = "Store";
        // The one place where the title changes after the start: a success shows the number of
        // purchases so far, a failure the name of its error.
        PurchaseManager.PurchaseCompleted += (product, result, _) =>
            _result.Value = result.IsSuccess ? $"{PurchaseDataManager.PurchasesCount} bought" : result.Error.ToString();
        foreach (var (i, product) in PurchaseConfig.Products.Index())
            AddButton(product.Id, PlaceOf(i), () => Buy(product, PlaceOf(i)).Forget());
        // Takes the cell after the last product. With twelve products that is index 12, at x -4.8
        // and y -5.8.
        AddButton("Fail next", PlaceOf(PurchaseConfig.Products.Count), static () => DebugVariables.NextPurchase = PurchaseTrouble.Fails);
    }

    public override async Task Play(Player player)
    {
        await Wait.Seconds(1, Game.Running);
        foreach (var product in PurchaseConfig.Products)
        {
            await player.Tap($"Do {product.Id}");
            // Title and price must be on show before the purchase is confirmed.
            await player.See(product.Title);
            await player.See(product.Price);
            await TrialStore.Buy(player);
            // The next button is tapped only when no Blocker is left in the scene.
            await Wait.Until(static () => Scene.FindFirst<Blocker>() == null, Game.Running);
        }
        await player.See("12 bought");
        // 30 from Bundle, 40 from Offer and 15 from Gift. The 5 of Free and the 150 of Bank are
        // missing because Buy does not hand over the goods of such products.
        Expect(PlayerDataManager.Gems == 85, "the bundles have paid their gems");
        // The switch holds for the next purchase, so it is set just before Pack, which went
        // through in the loop above.
        await player.Tap("Do Fail next");
        await player.Tap("Do Pack");
        await TrialStore.Buy(player);
        await player.See("Failed");
    }

    /// <summary>
    /// Three to a row, 4.8 apart, and each row 2.2 lower: index 4 is at x 0 and y 0.8. Buy gets the
    /// same place, so a bundle's currencies start from its own button.
    /// </summary>
    private static Vector3 PlaceOf(int i) => new(i % 3 * 4.8f - 4.8f, 3 - i / 3 * 2.2f, -3);

    // Only bundles hand over their goods here. Those of other products are given by the screens that sell them.
    private static Task Buy(Product product, Vector3 place) => product is BundleProduct bundle
        ? bundle.Purchase(new() { IsUserCaused = true }, [.. bundle.CurrencySlots.Select(_ => place)], GamePlacement.ShopPopup_Bundles, hideBarAfterPurchase: true)
        : PurchaseManager.Purchase(product, new() { IsUserCaused = true });
}
