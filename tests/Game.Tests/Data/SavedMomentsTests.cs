/*
 * Checks that a saved date lying ahead of the clock is believed for a limited time, so that a
 * launch with a wrong date cannot lock daily things for years. SetNow moves the game clock, and
 * the tests then ask SavedMoments.Believed, or the daily managers, what still counts. Believed
 * gives back either the saved date or an older one, which is DateTime.MinValue when nothing better
 * is known. What it has noted under a key outlives Restart, so the order of the clock changes
 * within a test matters.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Tests;

public class SavedMomentsTests : GameTest
{
    private static readonly DateTime Today = new(2026, 3, 2, 10, 0, 0);

    /// <summary>
    /// Fixes where midnight falls, whatever the zone of the machine.
    /// </summary>
    [SetUp]
    public void SetZone() => Clock.Zone = TimeZoneInfo.Utc;

    [Test]
    public void AMomentAheadIsBelievedUntilMidnightAlsoOverRestarts()
    {
        var ahead = Today.AddYears(3);
        // The first day starts at 10:00, so 13 hours later it is 23:00 of the same day, and 14
        // hours later it is midnight and the belief ends.
        foreach (var (hours, believed) in (ReadOnlySpan<(int, bool)>)[(0, true), (13, true), (14, false), (40, false)])
        {
            Restart();
            SetNow(Today.AddHours(hours));
            Assert.That(SavedMoments.Believed("gift", ahead, Clock.Now), Is.EqualTo(believed ? ahead : DateTime.MinValue), $"{hours}");
        }
        // Another wrong date is believed for a day of its own.
        Assert.That(SavedMoments.Believed("gift", ahead.AddDays(1), Clock.Now), Is.EqualTo(ahead.AddDays(1)));
    }

    [Test]
    public void AClockThatIsTurnedBackAndForthLeavesThePastAlone()
    {
        // At -400 days the saved date is ahead and still believed. One day later a midnight has
        // passed, and at 0 the date is no longer ahead.
        foreach (var days in (ReadOnlySpan<int>)[-400, -399, 0])
        {
            SetNow(Today.AddDays(days));
            var believed = SavedMoments.Believed("gift", Today, Clock.Now);
            // The gift becomes available after a midnight by the older date, and not before.
            Assert.That(believed, Is.EqualTo(days == -399 ? DateTime.MinValue : Today), $"{days}");
        }
        // The gift was taken on that day. The one for today had been taken before, so the next one comes tomorrow.
        var taken = Today.AddDays(-399);
        Assert.That(SavedMoments.Believed("gift", taken, Clock.Now), Is.EqualTo(Today));
        SetNow(Today.AddDays(1));
        Assert.That(SavedMoments.Believed("gift", taken, Clock.Now), Is.EqualTo(taken));
    }

    [Test]
    public void OneLaunchYearsAheadCostsNoDailyThingMoreThanADay()
    {
        var board = GameService.MainGameContainer.MergeDataManager;
        DailyRewardDataManager.Init();
        DailyChallengeDataManager.Init();
        SetNow(Today.AddYears(3));
        UseUpTheDay();
        Assert.That(IsFresh(), Is.Not.Contains(true));

        // Turning the clock back must not hand out a second round on the same day. Only the next
        // day makes everything fresh again.
        SetNow(Today);
        Assert.That(IsFresh(), Is.Not.Contains(true));
        SetNow(Today.AddDays(1));
        Assert.That(IsFresh(), Is.Not.Contains(false));
        UseUpTheDay();
        SetNow(Today.AddDays(1).AddHours(3));
        Assert.That(IsFresh(), Is.Not.Contains(true));
        SetNow(Today.AddDays(2));
        Assert.That(IsFresh(), Is.Not.Contains(false));

        // Takes everything that a day offers. The loop runs until the popup limit is reached, so
        // the test need not know that limit.
        void UseUpTheDay()
        {
            _ = TaskRewardBoostDataManager.IsAvailable;
            TaskRewardBoostDataManager.Instance.Data.DailyOpenedCount = 1000;
            PowerupsDataManager.OnBubbleSpawned();
            while (board.IsRechargePopupCountInLimit)
                board.OnParentRechargePopupShowed();
            board.EnergyPurchased();
        }

        // Holds one flag for each daily thing and is worked out anew at each call. The power-up
        // box counts as fresh when its believed last appearance lies before today's midnight,
        // which DateTime.MinValue does too.
        bool[] IsFresh() =>
        [
            TaskRewardBoostDataManager.IsAvailable,
            SavedMoments.Believed("Power-up box", PowerupsDataManager.Instance.Data.LastAppearTime, Clock.Now) < Clock.Now.Date,
            board.IsRechargePopupCountInLimit,
            Clock.Now >= board.EnergyPurchasePriceResetTime,
        ];
    }

    private static void SetNow(DateTime now) => Clock.SetUtcNow(DateTime.SpecifyKind(now, DateTimeKind.Utc));
}
