/*
 * Checks the record of watched ads: which requests count, the events they raise, and how many days
 * are kept. Watch makes one request through AdsManager, and the tests read the outcome from
 * AdDataManager, once also after a restart.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

public class AdHistoryTests : GameTest
{
    /// <summary>
    /// Has to be the day on which the game's clock stands, since the history is looked up by it.
    /// </summary>
    private static readonly DateTime Today = new(2026, 3, 2);

    [SetUp]
    public void Begin()
    {
        Clock.Zone = TimeZoneInfo.Utc;
        AdDataManager.Init();
    }

    private static void Watch(bool toTheEnd = true)
    {
        // While videos are switched off, each request is answered as if one had been watched.
        DebugConfig.ShowReward = !toTheEnd;
        AdsManager.ShowReward(RewardAdsPlacement.energy_refill).Forget();
    }

    /// <summary>
    /// The first request is not watched to the end and raises nothing; the two others raise "ads"
    /// and then "rewards" each.
    /// </summary>
    [Test]
    public void OnlyWhatWasWatchedToTheEndCountsForItsDay()
    {
        var heard = new List<string>();
        AdDataManager.RewardsDataUpdated += () => heard.Add("rewards");
        AdDataManager.AdDataUpdated += () => heard.Add("ads");
        Watch(toTheEnd: false);
        Watch();
        Watch();
        Assert.That(heard, Is.EqualTo(["ads", "rewards", "ads", "rewards"]));
        Restart();
        Assert.That((AdDataManager.RewardsAmount, AdDataManager.IntersAmount, AdDataManager.Instance.Data.LastAdTime), Is.EqualTo((2, 0, Today)));
        Assert.That(AdDataManager.AdsHistory, Is.EqualTo(new Dictionary<DateTime, int> { [Today] = 2 }));
    }

    /// <summary>
    /// Thirty days are filled in before one more ad is watched. If today is among them, the day 29
    /// days ago goes and 29 remain, with today at 2. If they end yesterday, the day 30 days ago
    /// goes and today joins with 1, so there are 30 again.
    /// </summary>
    [TestCase(0, 29, 2)]
    [TestCase(1, 30, 1)]
    public void TheEarliestOfThirtyDaysMakesRoomAlsoWhenTodayIsAmongThem(int lastDaysAgo, int days, int today)
    {
        for (var i = 0; i < 30; i++)
            AdDataManager.AdsHistory[Today.AddDays(-lastDaysAgo - i)] = 1;
        Watch();
        Assert.That((AdDataManager.AdsHistory.Count, AdDataManager.AdsHistory[Today], AdDataManager.AdsHistory.Keys.Min()), Is.EqualTo((days, today, Today.AddDays(-lastDaysAgo - 28))));
    }
}
