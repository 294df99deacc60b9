/*
 * Checks the shop's free packs: one free gift, then videos with pauses between them, and a fresh
 * start at local midnight. The tests collect rewards through a FreePackController and move the
 * clock with Pass or Restart, and State turns the controller's answer into a word that can be
 * compared. Later tests cover the flow popup's pack and the shop's badge for free goods. Each
 * begins at 13:00 local time, from which the expected minutes are counted.
 */
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public sealed class FreePackTests : GameTest
{
    /// <summary>
    /// Asks the manager on each use, so it still gives the current controller after a restart.
    /// </summary>
    private static FreePackController Gems => FreePacksManager.Add(PurchaseConfig.Get<FreePackProduct>().First(), isFlow: false);
    private static string State => Gems.IsFreeAvailable ? "free" : Gems.IsOnCooldown ? $"wait {Math.Round(Gems.TimeLeft.TotalMinutes)}" : "video";

    // The local time in this zone is 13:00.
    [SetUp]
    public void OpenTheShop()
    {
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(3), "East", "East");
        FreePacksManager.Init();
        TrialShop.Unlock();
    }

    [Test]
    public void OnceFreeThenThreeVideosWithPausesThenNothingUntilLocalMidnight()
    {
        List<string> states = [State], events = [];
        FreePackController.TimerStarted += _ => events.Add("started");
        Gems.OnRewardCollected();
        Assert.That(events, Is.Empty);
        for (var video = 0; video < 3; video++)
        {
            // Each round notes the state before and after a video. The third video is taken at
            // 14:00, so instead of 30 minutes the wait is the 600 until midnight.
            states.Add(State);
            Gems.OnRewardCollected();
            states.Add(State);
            Pass(30);
        }
        Assert.That(states, Is.EqualTo(["free", "video", "wait 30", "video", "wait 30", "video", "wait 600"]));

        // A day back and a day forward cancel out. At 14:30, after the last pause of 30 minutes,
        // 570 are left.
        Restart(TimeSpan.FromHours(-24));
        Assert.That(Gems.IsOnCooldown, "a clock set back brings nothing");
        Restart(TimeSpan.FromHours(24));
        Assert.That(State, Is.EqualTo("wait 570"));
        Pass(571);
        Assert.That((State, Gems.IsAdsAvailable), Is.EqualTo(("free", true)));
    }

    [Test]
    public void APauseThatRunsPastMidnightEndsFirst()
    {
        Gems.OnRewardCollected();
        // It is now 23:50, so the video's pause lasts until 00:20. At 00:10 nothing has ended yet;
        // at 00:21 the timer ends once and the pack is free.
        Pass(650);
        Gems.OnRewardCollected();
        var ends = 0;
        FreePackController.TimerElapsed += id => ends += id == Gems.Product.Id ? 1 : 0;
        Pass(20);
        Assert.That(ends, Is.Zero);
        Pass(11);
        Assert.That((ends, State), Is.EqualTo((1, "free")));
    }

    [Test]
    public void WhoFliesIntoTheNextDayFindsThePackInTheOpenShop()
    {
        Gems.OnRewardCollected();
        Run.Step(12, 0.1);
        var ends = 0;
        FreePackController.TimerElapsed += id => ends += id == Gems.Product.Id ? 1 : 0;
        // 10:00 UTC is exactly midnight of the next day at +14, so the day changes with the zone
        // alone while the clock hardly moves.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Far east", TimeSpan.FromHours(14), "", "");
        Run.Step(12, 0.1);
        Assert.That((ends, State), Is.EqualTo((1, "free")));
    }

    [TestCase("own")]
    [TestCase("gems_free")]
    public void TheFlowPopupGetsNewVideosOnALaterDayAndNoSooner(string id)
    {
        // Three rounds an hour apart end at 16:00 of the same day, so restarting and Init must not
        // bring videos back.
        for (var video = 0; video < 3; video++)
        {
            Flow().OnRewardCollected();
            Restart(TimeSpan.FromHours(1));
            FreePacksManager.Init();
        }
        Assert.That((Flow().IsFreeAvailable, Flow().IsAdsAvailable), Is.EqualTo((false, false)));
        Restart(TimeSpan.FromDays(1));
        Assert.That(Flow().IsOnCooldown, Is.False);

        FreePackController Flow()
        {
            // Set on each call, so that the id also holds after a restart.
            PurchaseConfig.FlowPopupSlotsParams.Id = id;
            return FreePacksManager.Add(PurchaseConfig.FlowPopupSlotsParams, isFlow: true);
        }
    }

    [Test]
    public void OnlyPacksAndGiftsOnShowCountAsFree()
    {
        Gems.OnRewardCollected();
        Assert.That(FreePacksManager.IsAnyFreeItemAvailable, "the bucks");
        FreePacksManager.Add(PurchaseConfig.Get<FreePackProduct>().Last(), isFlow: false).OnRewardCollected();
        FreePacksManager.Reload();
        Assert.That(FreePacksManager.IsAnyFreeItemAvailable, Is.False, "the bucks of the other list");

        ShopDataManager.ItemPurchased(ShopCategoryType.Energy, 0);
        Assert.That(ShopDataManager.IsAnyFreeRewardsAvailable(), "the booster");
        ShopDataManager.ItemPurchased(ShopCategoryType.Boosters, 0);
        // The purchase is dated 2000 minutes back and the clock then returned, so an old purchase
        // is in the data when the badge is checked.
        Pass(-2000);
        ShopDataManager.ItemPurchased(ShopCategoryType.Boosters, 2);
        Pass(2000);
        Assert.That(ShopDataManager.IsAnyFreeRewardsAvailable(), Is.False);
        // 661 minutes after 13:00 is 00:01, when the daily gifts are back.
        Pass(661);
        Assert.That(ShopDataManager.IsAnyFreeRewardsAvailable());
    }

    [Test]
    public void EachBoardsBadgeCountsItsOwnGoods()
    {
        TrialPicnic.Start();
        ShopDataManager.ItemPurchased(ShopCategoryType.Energy, 0);
        ShopDataManager.ItemPurchased(ShopCategoryType.Boosters, 0);
        Assert.That(ShopDataManager.IsAnyFreeRewardsAvailable(), Is.False, "shells are for the beach");
        // Same purchases, other board: the badge now looks at what the picnic's shop sells.
        GameService.SetCurrentGameContainer(TrialPicnic.Id);
        Assert.That(ShopDataManager.IsAnyFreeRewardsAvailable());
        ShopDataManager.ItemPurchased(ShopCategoryType.EventEnergy, 0);
        ShopDataManager.ResetCategoryData(ShopCategoryType.Boosters);
        Assert.That(ShopDataManager.IsAnyFreeRewardsAvailable(), Is.False, "nobody sells boosters there");
    }

    private void Pass(int minutes)
    {
        // Takes negative minutes too. The 1.2 s of steps afterwards let running timers notice the
        // new time.
        Clock.SetUtcNow(Clock.UtcNow.AddMinutes(minutes));
        Run.Step(12, 0.1);
    }
}
