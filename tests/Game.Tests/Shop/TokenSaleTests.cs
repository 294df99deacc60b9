/*
 * Checks the rules of the token sale on its data, without opening the shop: when its windows
 * change, what fills the slots, what a refresh costs and how stock is counted. SetUp fixes the
 * time zone and unlocks the sale; a test then lays a board, usually loads a small configuration
 * through Bands, and moves the clock or restarts. Results are read through ShopDataManager, and
 * bands one price wide make the expected goods predictable.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public sealed class TokenSaleTests : BoardDataTest
{
    private const string Id = GameService.MainContainerId;

    /// <summary>
    /// Follows the current container rather than the main one, so the same property shows an
    /// event's goods once that container is made current.
    /// </summary>
    private static IEnumerable<string> Goods => ShopDataManager.GetTokensSlotsDatas(GameService.CurrentGameContainer.Id).Select(static slot => $"{slot.TokenType}:{slot.TokenLevel}");

    [SetUp]
    public void OpenTheSale()
    {
        // With UTC as the local zone, midnight is the same in Clock.Now and Clock.UtcNow, which
        // the expected hours rely on.
        Clock.Zone = TimeZoneInfo.Utc;
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.TokenSaleShopCategory);
    }

    /// <summary>
    /// With windows of six hours, 13:10 lies in the third, which ends at 18. A time exactly on a
    /// boundary belongs to the window it opens, so 18:00 gives 24, and a cooldown of 0 leaves one
    /// change a day, at midnight.
    /// </summary>
    [TestCase(360, "13:10", 18)]
    [TestCase(360, "18:00", 24)]
    [TestCase(240, "23:59", 24)]
    [TestCase(0, "13:10", 24)]
    public void WindowsAreCountedFromMidnight(int minutes, TimeSpan now, int hour)
    {
        PurchaseConfig.Instance.FromJson($"{{ '_tokensShopSale': {{ '_cooldown': {minutes} }} }}");
        Clock.SetUtcNow(Clock.UtcNow.Date + now);
        Assert.That(ShopDataManager.GetNextTokensRefreshTime(), Is.EqualTo(Clock.Now.Date.AddHours(hour)));
    }

    [Test]
    public void ASlotTakesFromOpenOrdersThenGeneratorsThenTheFallbackOrStaysEmpty()
    {
        Lay(Token(TokenType.CoffeeMachine, 4), Token(TokenType.Accessories, 7));
        Board.TokenUnlocked(TokenType.CoffeeToGo, 6);
        TrialOrders.Add("p5");
        TrialOrders.Add("a7");
        // Prices here double with the level: 4 at level 5, 8 at level 6, 16 at level 7. Nothing
        // fits 99, so the last slot stays empty, with price 0 and marked as sold.
        Bands((4, 4), (8, 8), (16, 16), (99, 99));

        Assert.That(Goods, Is.EqualTo(["Pie:5", "CoffeeToGo:6", "Clothes:7", "Empty:0"]));
        Assert.That(ShopDataManager.GetTokensSlotsDatas(Id).Select(static slot => (slot.Price, slot.IsSold)), Is.EqualTo([(4, false), (8, false), (16, false), (0, true)]));
        Assert.That(new FreeTokenSaleNotification().Init().Amount, Is.Zero, "an empty slot is no gift");
    }

    [Test]
    public void PaidRefreshesGetDearerAndBringOtherGoodsUntilTheNextWindow()
    {
        Lay();
        Bands((2, 2));
        List<(int Price, string Goods)> seen = [];
        for (var i = 0; i < 4; i++)
        {
            seen.Add((ShopDataManager.GetTokensCategoryRefreshPrice(Id), Goods.Single()));
            ShopDataManager.OnRefreshButtonClicked();
        }
        // The fourth price would be 10 + 3 * 5 = 25, but '_maxPrice' holds it at 20.
        Assert.That(seen.Select(static one => one.Price), Is.EqualTo([10, 15, 20, 20]));
        Assert.That(seen.Select(static one => one.Goods), Is.Unique);

        Restart(TimeSpan.FromHours(1));
        Assert.That(ShopDataManager.GetTokensCategoryRefreshPrice(Id), Is.EqualTo(20));
        var updates = 0;
        ShopDataManager.TokensCategoryUpdated += () => updates++;
        Clock.SetUtcNow(Clock.UtcNow.AddHours(1));
        // The second hour crosses a window boundary, which resets the price. The price is read
        // before the counter, so an update raised by that read would be counted too.
        Assert.That((ShopDataManager.GetTokensCategoryRefreshPrice(Id), updates), Is.EqualTo((10, 1)));
    }

    [Test]
    public void AfterADateAheadTheWindowsGoOnAndOnlyTheOneThatThePlayerHasHadIsLeftOut()
    {
        Lay();
        Bands((2, 2));
        foreach (var hours in (ReadOnlySpan<int>)[29, -29])
        {
            _ = Goods.Count();
            Restart(TimeSpan.FromHours(hours));
        }
        Bands((2, 2));
        List<int> changes = [];
        var hour = 10;
        ShopDataManager.TokensCategoryUpdated += () => changes.Add(hour);
        for (; hour < 50; hour++)
        {
            Clock.SetUtcNow(Clock.UtcNow.Date.AddHours(hour % 24).AddDays(hour % 24 == 0 ? 1 : 0));
            Assert.That(ShopDataManager.GetSale(Id).RefreshTime, Is.GreaterThan(Clock.Now), $"{hour}");
        }
        // Going 29 hours ahead from the tenth hour showed the goods of the window from 36 to 42.
        // That window was already had, so no change comes at 36, while the others go on as usual.
        Assert.That(changes, Is.EqualTo([12, 18, 24, 30, 42, 48]));
    }

    [Test]
    public void ShopAndChainBoxSellFromOneStockButOnlyTheShopCounts()
    {
        Lay();
        Bands((16, 16));
        Assert.That(ShopDataManager.IsTokenPurchased(Id, TokenType.Pie, 1), "never offered");
        ShopDataManager.OnTokenItemPurchased(Id, TokenType.Clothes, 7);
        Assert.That((ShopDataManager.IsTokenOnSale(Id, TokenType.Clothes, 7), ShopDataManager.PurchasedTokensCount), Is.EqualTo((true, 0)));
        // Buying by token, as above, uses stock without raising the shop's count; buying by slot
        // raises it. Together they use up the two purchases allowed by Bands, yet the price can
        // still be read afterwards.
        ShopDataManager.OnTokenItemPurchased(Id, 0);
        Restart();
        Assert.That((ShopDataManager.IsTokenOnSale(Id, TokenType.Clothes, 7), ShopDataManager.PurchasedTokensCount), Is.EqualTo((false, 1)));
        Assert.That(ShopDataManager.GetTokenPrice(Id, TokenType.Clothes, 7), Is.EqualTo((Currency.Gems, 16)));
    }

    [Test]
    public void AnEventsBoardHasItsOwnSaleAndFallback()
    {
        Lay();
        Bands((16, 16));
        TrialPicnic.Start(settings: """{ "_shopEdgeCaseTokens": ["Birds"] }""");
        Assert.That(Goods, Is.EqualTo(["Clothes:7"]));
        GameService.SetCurrentGameContainer(TrialPicnic.Id);
        Assert.That(Goods, Is.EqualTo(["Birds:7"]));
    }

    [Test]
    public void AllThatShipsCanBeSold()
    {
        Lay();
        // A new array holds only false, so this demands exactly six slots with none of them empty.
        Assert.That(ShopDataManager.GetTokensSlotsDatas(Id).Select(static slot => slot.IsEmpty), Is.EqualTo(new bool[6]));
        var tokens = PurchaseConfig.SpecialTokensConfig.Values.SelectMany(static category => category.Slots, static (_, slot) => (slot.TokenType, slot.Level))
            .Concat(PurchaseConfig.Get<BundleProduct>().SelectMany(static bundle => bundle.Slots, static (_, slot) => (slot.TokenType, slot.Level)));
        Assert.That(tokens.Where(static token => TokensConfig.GetConfig(token.TokenType, token.Level) is null), Is.Empty);
    }

    /// <summary>
    /// The number of slots follows the bands passed, even though '_slotsCount' stays 6: one band
    /// gives one slot. Each band allows two purchases, and Clothes is the fallback.
    /// </summary>
    private static void Bands(params (int Min, int Max)[] bands) => PurchaseConfig.Instance.FromJson($$"""
        { '_tokensShopSale': { '_cooldown': 360, '_skipPrice': 10, '_skipPriceIncrease': 5, '_maxPrice': 20, '_slotsCount': 6, '_edgeCaseTokens': ['Clothes'],
          '_slotParams': [{{string.Join(',', bands.Select(static band => $"{{ '_minPrice': {band.Min}, '_maxPrice': {band.Max}, '_purchasesPerDay': 2 }}"))}}] } }
        """);
}
