/*
 * Checks the product catalogue: how JSON lists are loaded and searched, and how amounts, prices
 * and pictures are derived from them. Tests either load a text through Use or call
 * PurchaseManager.Init alone to work with the shipped lists. PurchaseConfig holds the raw entries,
 * while PurchaseManager serves those that Init accepts, so the two can differ in number. Room and
 * switch settings are static state that a test sets before it reads an amount.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class ProductCatalogueTests : GameTest
{
    /// <summary>
    /// The text has to be loaded before Init, because Init builds the served products from the
    /// lists in the config. A text that fails to load throws out of here.
    /// </summary>
    private static void Use(string catalogue)
    {
        PurchaseConfig.Instance.FromJson(catalogue);
        PurchaseManager.Init();
    }

    [Test]
    public void ListsAreByExactClassWhileSearchAndRemovalCountDerivedOnes()
    {
        Use(StoreScene.Catalogue);
        Assert.That(PurchaseConfig.Get<BundleProduct>().Select(p => p.Id), Is.EqualTo(["Bundle"]));
        Assert.That(PurchaseConfig.Get<SpecialOfferProduct>().Select(p => p.Id), Is.EqualTo(["Offer"]));
        // The event offer is missing from the exact-class list above, but a search by its base
        // class finds it. A search by an unrelated class gives null even when the id exists.
        Assert.That(PurchaseManager.GetProduct<SpecialOfferProduct>("Event"), Is.TypeOf<EventSpecialOfferProduct>());
        Assert.That(PurchaseManager.GetProduct<GiftProduct>("Bundle"), Is.Null);

        var offer = PurchaseManager.GetProductByInternalId<SpecialOfferProduct>("Welcome")!;
        // A bought offer leads on to the next one, from Welcome to Hoops; one that was not bought
        // names itself again.
        Assert.That((offer.GetNextOfferId(bought: true), offer.GetNextOfferId(bought: false)), Is.EqualTo(("Hoops", "Welcome")));

        // The free pack's class derives from CurrencyPackProduct, and it must survive this call,
        // which goes by exact class.
        PurchaseConfig.Remove<CurrencyPackProduct>();
        PurchaseConfig.RemoveAll<BundleProduct>();
        Assert.That(PurchaseConfig.Products.Select(p => p.Id).Take(2), Is.EqualTo(["Free", "Bank"]));
    }

    [Test]
    public void ARemoteTextReplacesTheListsThatItNamesAndLeavesThePictures()
    {
        PurchaseManager.Init();
        // Taken before the remote text is loaded, to compare with what is left afterwards.
        var (gem, gemPacks) = (Currency.Gems.Sprite(), PurchaseConfig.GetShopCurrencyIds(Currency.Gems));
        Use("""
            { "_products": [
                { "$type": "BundleProduct", "_id": "twice", "_referencePrice": 1 }, { "$type": "BundleProduct" },
                { "$type": "BattlePassTokenProduct", "_id": "twice", "_referencePrice": 1234.5, "_hasExtraParent": true }],
              "_currencyItemInfos": { "_dictionary": [] }, "_productIcons": { "_dictionary": [] }, "_shopCategoryInfos": { "_dictionary": [] }, "_tokenItemInfos": { "_dictionary": [] } }
            """);

        // Three entries are loaded and one is served. The bundle without id and price is dropped,
        // and of the two that share the id "twice" only the token product remains. Its
        // _hasExtraParent flag makes it the Cool variant, so the plain token product is null.
        Assert.That(PurchaseManager.Products, Is.EqualTo([PurchaseConfig.BattlePassCoolTokenProduct]));
        Assert.That((PurchaseManager.Products.Single().Price, PurchaseConfig.BattlePassTokenProduct), Is.EqualTo(("$1234.50", (Product?)null)));
        // The text does not name the pack lists, so they stay. It does name the picture
        // dictionaries, but as empty ones, and these must not wipe out the shipped pictures.
        Assert.That(PurchaseConfig.GetShopCurrencyIds(Currency.Gems), Is.EqualTo(gemPacks));
        Assert.That(Currency.Gems.Sprite(), Is.SameAs(gem));
        Assert.That(new object?[] { PurchaseConfig.GetProductIcon("gems_Cup"), PurchaseConfig.GetShopCategoryInfo(ShopCategoryType.Gems) }, Has.None.Null);
        // A level without an outline colour, here 9, gives a fully transparent one instead of
        // failing.
        Assert.That((PurchaseConfig.GetTokenOutlineColor(TokenType.Gems, 1).A, PurchaseConfig.GetTokenOutlineColor(TokenType.Gems, 9).A), Is.EqualTo((1, 0)));

        // An unknown type rejects the whole text: the valid entry before it is not kept either,
        // and the three products of the previous load remain.
        Assert.Throws<ContentException>(() => Use("""{ "_products": [{ "$type": "BundleProduct", "_id": "new" }, { "$type": "Yacht" }] }"""));
        Assert.That(PurchaseConfig.Products, Has.Count.EqualTo(3));
    }

    /// <summary>
    /// The base amount is 100 and the scaled one is cut, not rounded: 1.159 gives 115. The float
    /// nearest to 1.15 lies slightly below it, so cutting the exact product would give 114, but 115
    /// is required. With the switch off the ratio is ignored.
    /// </summary>
    [TestCase(1.5f, true, 150)]
    [TestCase(1.15f, true, 115)]
    [TestCase(1.159f, true, 115)]
    [TestCase(1.5f, false, 100)]
    public void BucksForGemsGrowWithTheRoom(float ratio, bool areSoldForGems, int shown)
    {
        Use(StoreScene.Catalogue);
        HouseDataManager.SetCurrentRoom(Room.Kitchen);
        // Invariant formatting keeps the decimal point, since a comma from the machine's culture
        // would break the JSON. The switch below is spelled out for a similar reason: C# prints
        // True with a capital letter.
        GameConfig.Instance.FromJson(FormattableString.Invariant($$"""{ "_rewardScaleConfig": { "_rewardsRatio": { "_dictionary": [["Kitchen", [1, {{ratio}}]]] } } }"""));
        ConstantsConfig.Instance.FromJson($$"""{ "_replaceBucksForDollarsWithBucksForGems": {{(areSoldForGems ? "true" : "false")}} }""");

        var pack = PurchaseManager.GetProduct<CurrencyPackProduct>("Pack")!;
        // Only the pack's own amount is scaled; the product set aside for later delivery carries
        // the base 100.
        Assert.That((pack.Amount, pack.GetDeferredProduct().CurrencySlots.Single().Amount), Is.EqualTo((shown, 100)));
    }

    [Test]
    public void VideosPayMoreBucksInLaterRoomsButNoMoreGems()
    {
        PurchaseManager.Init();
        // A local function, so that the second call reads the amounts afresh after the room has
        // changed. In the later room the bucks double, 20 to 40 and 40 to 80, while the gem video
        // stays at 1.
        int[] Rewards() =>
        [
            PurchaseManager.GetProduct<FreePackProduct>("gems_free")!.GetRewardAmount(isAd: true), PurchaseManager.GetProduct<FreePackProduct>("bucks_free")!.GetRewardAmount(isAd: true),
            PurchaseConfig.FlowPopupSlotsParams.GetRewardAmount(20), PurchaseConfig.FlowPopupSlotsParams.GetRewardAmount(21),
        ];
        Assert.That(Rewards(), Is.EqualTo([1, 20, 20, 40]));
        HouseDataManager.SetCurrentRoom(Room.Rooftop);
        Assert.That(Rewards(), Is.EqualTo([1, 40, 40, 80]));
    }

    /// <summary>
    /// Finnish writes decimals with a comma and times with dots, so any parsing or formatting by
    /// the current culture would show here.
    /// </summary>
    [Test, SetCulture("fi-FI")]
    public void TimesAndPricesIgnoreTheLanguageOfTheMachine()
    {
        Use(StoreScene.Catalogue);
        Assert.That(PurchaseManager.GetProduct<FreePackProduct>("Free")!.AdTimer, Is.EqualTo(new TimeSpan(1, 30, 5)));
        Assert.That(PurchaseManager.GetProduct<Product>("Pack")!.Price, Is.EqualTo("$4.99"));
        // Amounts stay in full up to 99999; from 100000 on they are shortened to whole thousands,
        // so 123456 reads 123k.
        Assert.That(new[] { -5, 99999, 100000, 123456 }.Select(CurrencyExtensions.GetCurrencyAmountDisplayText), Is.EqualTo(["-5", "99999", "100k", "123k"]));
    }

    [Test]
    public void ACurrencyWithoutAPictureOrWithoutItsEventGetsTheStandIn()
    {
        var standIn = Resources.Load<Sprite>(PurchaseConfig.StandInIcon);
        Assert.That(new[] { Currency.Unknown.Sprite(), Currency.Unknown.Sprite(), Currency.EventEnergy.Sprite() }, Is.All.SameAs(standIn));
        Assert.That(Currency.Unknown.OutlineColor().A, Is.EqualTo(1));
        // The unknown currency was asked for twice but is logged once, and the event's energy adds
        // no such line of its own.
        Assert.That(Run.Log.Count(line => line.Text.Contains("has no icon")), Is.EqualTo(1));

        TrialPicnic.Start();
        Assert.That(Currency.EventEnergy.Sprite(), Is.Not.SameAs(standIn));
    }

    [Test]
    public void TheShippedListsNamePacksWithPicturesThatGetBetterWithTheirSize()
    {
        PurchaseManager.Init();
        (string[] Ids, bool IsForGems)[] lists =
            [(PurchaseConfig.GetShopCurrencyIds(Currency.Gems), false), (PurchaseConfig.GetShopCurrencyIds(Currency.Bucks), false), (PurchaseConfig.GetShopCurrencyForGemsIds(Currency.Bucks), true)];
        foreach (var (ids, isForGems) in lists)
        {
            var packs = ids.Select(id => PurchaseManager.GetProduct<CurrencyPackProduct>(id)!).ToList();
            Assert.That(packs.Select(pack => PurchaseConfig.GetProductIcon(pack.SpriteName)), Has.None.Null.And.Unique);
            Assert.That(packs.OfType<FreePackProduct>().Single().ReferencePrice > 0, Is.EqualTo(isForGems));
            // Amount per unit of price may not fall from one pack to the next, in the order of the
            // list. The free pack is left out, as its price can be zero.
            Assert.That(packs.Where(pack => pack is not FreePackProduct).Select(pack => pack.Amount / pack.ReferencePrice), Is.Ordered.And.Exactly(6).Items);
        }
        Assert.That(PurchaseConfig.Products.Select(product => product.InternalId), Is.Unique);
        Assert.That(PurchaseConfig.Products.Select(product => product.Title), Has.None.Null.And.None.Empty);
        // Skip(1) leaves the lowest enum value out of the check.
        Assert.That(Enum.GetValues<ShopCategoryType>().Skip(1).Select(PurchaseConfig.GetShopCategoryInfo), Has.None.Null);
    }
}
