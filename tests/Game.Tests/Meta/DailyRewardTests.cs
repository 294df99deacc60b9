/*
 * Follows the daily rewards over simulated days: which day is open, what has been taken, and when
 * weeks and month start over. State sums up the progress in one tuple that most tests compare. A
 * day passes either through Launch, which restarts the game at a later or earlier time, or through
 * TakeDays, which moves the clock and calls Init on the running game. Two tests let the clock
 * cross midnight while the game runs.
 */
using Lumora.Data;
using Lumora.Meta;
using static Lumora.Meta.DailyRewardDataManager;

namespace Lumora.Tests;

public class DailyRewardTests : FeatureTest
{
    /// <summary>
    /// WeekDay and Taken run on through the weeks, so day 11 with ten rewards taken belongs to week
    /// 2.
    /// </summary>
    private static (int Week, int WeekDay, int Taken, int MonthDay) State => (CurrentWeek, CompletedWeekDays, CollectedWeekDays.Count, CompletedMonthDays);
    private static TimeSpan UntilMidnight => Clock.Now.Date.AddDays(1) - Clock.Now;

    [Test]
    public void TheFirstDayOpensWithTheFeatureAndNotAgainOnThatDay()
    {
        Begin(Feature(FeatureNames.DailyReward, Level5));
        DailyRewardDataManager.Init();
        Assert.That((State, IsAnyRewardAvailable(), NextRewardTimer), Is.EqualTo(((1, 0, 0, 0), false, (Timer?)null)));

        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DailyReward);
        Assert.That((State, IsShowAvailable, IsWeekDayCanBeCollected(2)), Is.EqualTo(((1, 1, 0, 1), true, false)));
        CollectWeekDay(1);
        // The second call for the same day must leave Taken at 1.
        CollectWeekDay(1);
        var file = Files[DailyRewardDataManager.Instance.RelativeFilePath];
        Launch(UntilMidnight - TimeSpan.FromSeconds(2));
        Assert.That((State, IsShowAvailable), Is.EqualTo(((1, 1, 1, 1), false)));
        // The same object means that a launch on a day already given did not write the file again.
        Assert.That(Files[DailyRewardDataManager.Instance.RelativeFilePath], Is.SameAs(file));
    }

    /// <summary>
    /// Day 10 lies in the week of days 8 to 14. Taken and followed by the next date, it leads to
    /// day 11; untaken or after a gap, the week reopens at day 8 with 7 taken. The month reaches 11
    /// in each case, even after 40 days.
    /// </summary>
    [TestCase(1, true, 11, 10, TestName = "TheNextDayGoesOn")]
    [TestCase(1, false, 8, 7, TestName = "ADayLeftLyingStartsItsWeekAgain")]
    [TestCase(2, true, 8, 7, TestName = "AMissedDayStartsItsWeekAgain")]
    [TestCase(40, true, 8, 7, TestName = "ManyMissedDaysAreOneDay")]
    public void AfterTheTenthDay(int daysAway, bool takesTenth, int open, int taken)
    {
        Launch();
        TakeDays(9);
        if (takesTenth)
            CollectWeekDay(10);
        Launch(TimeSpan.FromDays(daysAway));
        Assert.That(State, Is.EqualTo((2, open, taken, 11)));
        Assert.That(CurrentWeekDailyRewards.Select(static day => day.Key), Is.EqualTo(Enumerable.Range(8, 7)));
    }

    [Test]
    public void WeeksAndMonthStartOverAndTheMonthAloneOpensNoPopup()
    {
        Launch();
        TakeDays(27);
        // Taking the last day of the fourth week sets the week progress back to week 1 at once,
        // while the month stays at 28.
        CollectWeekDay(28);
        Assert.That(State, Is.EqualTo((1, 0, 0, 28)));
        Assert.That((IsAnyRewardAvailable(), IsShowAvailable, IsMonthDayCanBeCollected(30)), Is.EqualTo((true, false, false)));

        CollectMonthDay(3);
        // Month day 29 opens with this and 30 with TakeDays. Taking 30 clears the month, but the
        // week keeps day 2 open with one taken.
        AddDebugDays(1);
        TakeDays(1);
        CollectMonthDay(30);
        Assert.That((State, CollectedMonthDays.Count), Is.EqualTo(((1, 2, 1, 0), 0)));
    }

    [Test]
    public void MidnightInThePlayersZoneIsALaunchAndIsNotGivenAgainByOne([Values] bool takes)
    {
        // Seven hours behind UTC, the player's midnight is not the UTC one, so a reset that
        // followed UTC would miss it.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Far", TimeSpan.FromHours(-7), "", "");
        Launch(UntilMidnight - TimeSpan.FromSeconds(2));
        var (midnights, lastTick) = (0, TimeSpan.Zero);
        ResetTimerElapsed += () => midnights++;
        ResetTimerTick += left => lastTick = left;
        if (takes)
            CollectWeekDay(1);

        Run.Play(static () => Wait.Seconds(2.5, Game.Running));
        var expected = takes ? (1, 2, 1, 2) : (1, 1, 0, 2);
        Assert.That((State, midnights), Is.EqualTo((expected, 1)));
        // About 24 hours left shows that the timer was wound up again for the next midnight.
        Assert.That(lastTick.TotalHours, Is.EqualTo(24).Within(0.01));
        Launch();
        Assert.That(State, Is.EqualTo(expected));
    }

    [Test]
    public void AClockThatWasSetBackCostsADayAtMostAndGivesNoneTwice()
    {
        Launch();
        // Lands one second before a midnight, with the date three days behind the first launch.
        // Crossing it opens day 2. Two days later the clock is back at the date of the first
        // launch, which gives nothing more, and the date after that opens day 3.
        Launch(UntilMidnight - TimeSpan.FromDays(3) - TimeSpan.FromSeconds(1));
        CollectWeekDay(1);
        Run.Play(static () => Wait.Seconds(2, Game.Running));
        Assert.That(State, Is.EqualTo((1, 2, 1, 2)));
        CollectWeekDay(2);
        Launch(TimeSpan.FromDays(2));
        Assert.That(State, Is.EqualTo((1, 2, 2, 2)));
        Launch(TimeSpan.FromDays(1));
        Assert.That(State, Is.EqualTo((1, 3, 2, 3)));
    }

    [Test]
    public void TheShippedDaysAreWholeWeeksThatAllPay()
    {
        var days = GameConfig.DailyRewardsConfig.DailyRewards;
        // Integer division cuts the count to whole weeks: 30 days would give a range up to 28 and
        // fail, as would a gap in the keys.
        Assert.That(days.Keys, Is.EqualTo(Enumerable.Range(1, days.Count / 7 * 7)).And.Not.Empty);
        Assert.That(days.Values.Select(static day => day.Tokens.Count + day.CurrencyRewards.Count(static r => r is { Amount: > 0, Type: not Currency.Unknown })), Has.All.Positive);
    }

    /// <summary>Takes each day's reward and comes back on the next.</summary>
    private static void TakeDays(int count)
    {
        for (var i = 0; i < count; i++)
        {
            // CompletedWeekDays is the number of the open day, so this takes today's reward. After
            // the loop the next day is open and untaken.
            CollectWeekDay(CompletedWeekDays);
            Clock.SetUtcNow(Clock.UtcNow.AddDays(1));
            DailyRewardDataManager.Init();
        }
    }

    private void Launch(TimeSpan away = default)
    {
        Restart(away);
        Begin(Feature(FeatureNames.DailyReward, AtOnce));
        // Only month days 3 and 30 carry a reward here. The table is replaced after the restart
        // and before Init.
        GameConfig.DailyRewardsConfig.MonthlyRewards = new() { [3] = new(), [30] = new() };
        DailyRewardDataManager.Init();
    }
}
