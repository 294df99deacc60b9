/*
 * Checks the timed discounts on cleanup tasks, plus two rules of the house's prices and stars.
 * RegisterCleanup places an offer on a task, time passes only when a test moves the clock, and the
 * next registration or CheckData brings the offer up to date. SetUp fixes four offers a day, 100
 * seconds each and 20 percent off, and the tests work out their numbers from these.
 */
using Lumora.Data;
using Lumora.House;

namespace Lumora.Tests;

public class DiscountTests : GameTest
{
    private const string Post = "Task-5-1", Sheets = "Task-5-2";

    private static DiscountManager.PlaceData Offer => DiscountManager.Instance.Data.Cleanup!;
    /// <summary>
    /// Reads as empty once no placement is available, whatever TaskId still holds.
    /// </summary>
    private static string OfferedTask => Offer.HasAvailablePlacement ? Offer.TaskId : "";

    [SetUp]
    public void Begin()
    {
        Configure(counter: 4, timer: 100);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DailyDecorADRewardDiscountPopUp);
        HouseStorage.Init();
        DiscountManager.Init();
        // An offer is shown only to a player who can pay the lower price, so the tests need some
        // bucks.
        PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.None);
    }

    private static void Configure(int counter, int timer) =>
        ConstantsConfig.Instance.FromJson($$"""{ "_discountConfigCleanup": { "Counter": {{counter}}, "Multiplier": 20, "Timer": {{timer}} } }""");

    private static void Later(double seconds) => Clock.SetUtcNow(Clock.UtcNow.AddSeconds(seconds));
    private static int? Discount(string task, bool checkExpired = true) => DiscountManager.GetDiscount(HouseStorage.GetRoomTaskData(Room.Hall, task)!, checkExpired, tier: 0);

    /// <summary>
    /// Time uses up the offers that would have followed. After 350 seconds three periods of 100 are
    /// over, so 4 leaves 1 and 2 leaves none.
    /// </summary>
    [TestCase(4, 50, Post, 4)]
    [TestCase(4, 101, Sheets, 3)]
    [TestCase(4, 350, Sheets, 1)]
    [TestCase(2, 350, "", 0)]
    [TestCase(1, 101, "", 0)]
    public void AnOfferStaysUntilItsTimeIsOverAndTakesThoseWithItThatWouldHaveFollowed(int count, double seconds, string offered, int left)
    {
        Configure(count, timer: 100);
        DiscountManager.ResetData();
        DiscountManager.RegisterCleanup(Post);
        Assert.That((Discount(Post), Discount(Sheets)), Is.EqualTo(((int?)20, (int?)null)));
        Later(seconds);
        Assert.That(Discount(Post), seconds > 100 ? Is.Null : Is.EqualTo(20));
        Assert.That(Discount(Post, checkExpired: false), Is.EqualTo(20), "nobody has shown the pins again");
        DiscountManager.RegisterCleanup(Sheets);
        // More periods can pass than there were offers, so a count below zero is taken as 0.
        Assert.That((OfferedTask, Math.Max(0, Offer.AvailablePlacements)), Is.EqualTo((offered, left)));
    }

    [Test]
    public void ADoneTaskEndsItsOfferAndTheNextDayBringsNewOnesAlsoWithAWrongClock()
    {
        DiscountManager.RegisterCleanup(Post);
        HouseDataManager.CompleteTask(Room.Hall, Post, 0);
        // Finishing the task uses up its offer: the id is cleared and 3 of 4 remain.
        Assert.That((Offer.TaskId, Offer.AvailablePlacements), Is.EqualTo(("", 3)));
        DiscountManager.RegisterCleanup(Sheets);
        Later(20 * 3600);
        DiscountManager.CheckData();
        Assert.That((OfferedTask, Offer.AvailablePlacements, Discount(Sheets)), Is.EqualTo((Sheets, 4, 20)), "the task keeps the first of the new day");

        Offer.AvailablePlacements = 0;
        // Without a limit, an end time set before the clock went back would now lie some 30 hours
        // ahead. CheckData cuts it to 100 seconds from now.
        Later(-30 * 3600);
        DiscountManager.CheckData();
        Assert.That(Offer.EndTimePlacement - Clock.Now, Is.EqualTo(TimeSpan.FromSeconds(100)), "its full time from now, at most");
        Assert.That(OfferedTask, Is.Empty, "the clock alone brings nothing");
        Later(24 * 3600);
        DiscountManager.CheckData();
        Assert.That(OfferedTask, Is.EqualTo(Sheets));
        Restart();
        Assert.That(Offer.TaskId, Is.EqualTo(Sheets));
    }

    [Test]
    public void WhoCannotPayTheLowerPriceSeesNone()
    {
        DiscountManager.RegisterCleanup(Post);
        // The price less 20 percent. For a price of 10 that is 8: with 8 bucks the discount shows,
        // with 7 it does not.
        var price = HouseStorage.GetRoomTaskData(Room.Hall, Post)!.Price.MinPrice * 4 / 5;
        foreach (var bucks in (int[])[price, price - 1])
        {
            PlayerDataManager.Set(bucks, Currency.Bucks, CurrencyBarUpdateType.None);
            Assert.That(Discount(Post).HasValue, Is.EqualTo(bucks == price));
        }
    }

    [Test]
    public void WithoutAnyTimeThereAreNoOffersAndOneLineSaysWhy()
    {
        var warnings = 0;
        Log.Written += entry => warnings += entry.Level == LogLevel.Warning ? 1 : 0;
        Configure(counter: 4, timer: 0);
        foreach (var task in (string[])[Post, Sheets, Post])
            DiscountManager.RegisterCleanup(task);
        Assert.That((Offer.TaskId, Discount(Post, checkExpired: false), warnings), Is.EqualTo(("", (int?)null, 1)));
    }

    [Test]
    public void EveryPriceInTheHouseIsWholeAtTheConfiguredDiscount()
    {
        foreach (var task in RoomManager.RoomConfigs.SelectMany(static config => HouseStorage.GetRoomTasksPackData(config.Room)!.Tasks))
            foreach (var price in task.Price is MultipleTaskPrice choice ? choice.Price : [task.Price.MinPrice])
                Assert.That(DiscountManager.PriceWithDiscount(price, DiscountManager.DecorDiscount) * 100, Is.EqualTo(price * (100 - DiscountManager.DecorDiscount)), task.Id);
    }

    [Test]
    public void EachPieceCountsItsShareOfTheRoomsStars()
    {
        var pieces = HouseStorage.GetRenovationTaskIds(Room.Hall);
        // The pieces take styles 1 and 2 in turn, 1.5 on average, and the expected 2.5 stars are
        // one more than that.
        foreach (var (index, piece) in pieces.Index())
            HouseDataManager.CompleteTask(Room.Hall, piece, index % 2 + 1);
        Assert.That(Room.Hall.Rating() * ConstantsConfig.RoomRates.MaxRate, Is.EqualTo(2.5f).Within(0.001));
    }
}
