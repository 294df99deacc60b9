/*
 * Checks the reminders on three levels: the hours and grid that fit a wished time into the day,
 * the wish of each reminder in a given state of the game, and the whole plan that reaches the
 * phone. Deliver asks DeliveryHours directly, and the rows of Wishes ask one scheduler each. The
 * remaining tests start the NotificationManager, set up a state, let the player leave with
 * SetMinimised(true) and read Planned. Times are written as a day of March 2026 followed by the
 * hour.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of the reminders, on Monday, 2 March, at ten o'clock and five seconds.</summary>
public class RemindersTests : BoardDataTest
{
    /// <summary>
    /// From ten to ten, the first slot 60 minutes after the player left and the later ones 180
    /// minutes apart.
    /// </summary>
    private static readonly DeliveryHours Usual = new(TimeSpan.FromHours(10), TimeSpan.FromHours(22), TimeSpan.FromMinutes(60), TimeSpan.FromMinutes(180));

    /// <summary>The reminders, each with a state of the game, what brings it about, and when the reminder would then like to come.</summary>
    private static readonly (BaseNotificationScheduler Reminder, string State, Action Begin, string? Wish)[] Wishes =
    [
        (new EnergyRecoveredNotification(), "full", static () => Board.SetEnergy(100, DateTime.MaxValue), null),
        (new EnergyRecoveredNotification(), "five missing", static () => Board.SetEnergy(95, Clock.UtcNow.AddSeconds(50)), "2 10:08:55"),
        (new ParentRecoveredNotification(), "none", static () => Lay(Token(TokenType.CoffeeMachine, 4)), null),
        (new ParentRecoveredNotification(), "two", static () => Lay(Recharging(TokenType.CoffeeMachine, 9), Recharging(TokenType.Purse, 4)), "2 10:04:05"),
        (new LootBoxOpenedNotification(), "closed", static () => Lay(Chest(LootBoxTokenState.Default, default)), null),
        (new LootBoxOpenedNotification(), "closed, open and opening", static () => Lay(
            Chest(LootBoxTokenState.Default, default), Chest(LootBoxTokenState.Opened, Clock.UtcNow.AddHours(-1)), Chest(LootBoxTokenState.Opening, Clock.UtcNow.AddHours(3))), "2 13:00:05"),
        (new DailyTaskStartedNotification(), "locked", static () => { }, null),
        (new DailyTaskStartedNotification(), "begun", BeginChallenge, "3 04:00:00"),
        (new DailyTaskEndingNotification(), "begun", BeginChallenge, "2 23:00:00"),
        (new DailyTaskEndingNotification(), "done", static () =>
        {
            // The tasks are read from the current challenge, so it must have begun first.
            BeginChallenge();
            foreach (var (task, goal) in DailyChallengeDataManager.CurrentChallenge!.Tasks)
                DailyChallengeDataManager.CompleteTask(task, goal.Amount);
        }, null),
        (new DailyRewardAvailableNotification(), "locked", static () => { }, null),
        (new DailyRewardAvailableNotification(), "waiting", BeginGifts, "2 10:00:10"),
        (new DailyRewardAvailableNotification(), "taken", static () =>
        {
            BeginGifts();
            // Once the gift of the day is taken, the wish moves from 10:00:10 today to the next
            // midnight.
            DailyRewardDataManager.CollectWeekDay(1);
        }, "3 00:00:00"),
        (new RandomByDay1Notification(), "", static () => { }, "3 10:00:05"),
        (new RandomByDay3Notification(), "", static () => { }, "5 10:00:05"),
        (new RandomByDay7Notification(), "", static () => { }, "9 10:00:05"),
        (new MergeChallengeStartNotification(), "locked", static () => { }, null),
        (new MergeChallengeBeforeCompletionNotification(), "begun", BeginBakeOff, "4 16:00:00"),
        (new MergeChallengeBeforeCompletionNotification(), "all taken", static () =>
        {
            BeginBakeOff();
            // The wish stays at 16:00 on the fourth even when no prize is left to take.
            TrialBakeOff.Take(MergeChallengeDataManager.CheckPoints.Count);
        }, "4 16:00:00"),
        (new MergeChallengeCompletionNotification(), "begun", BeginBakeOff, null),
        (new MergeChallengeCompletionNotification(), "a prize is won", static () =>
        {
            BeginBakeOff();
            TrialBakeOff.Reach();
        }, "5 00:00:00"),
    ];

    private TrialNotifications _phone = new();

    /// <summary>
    /// Each read makes a new phone and puts it into _phone, so the tests look at the one handed out
    /// last. Reading Options again after the game was built would part the two.
    /// </summary>
    protected override GameOptions Options => base.Options with { Device = new TestDevice { Notifications = _phone = new() } };

    /// <summary>
    /// Sorted by time, not by the order of planning. The tests cut off the first two characters as
    /// the day and its dot, which works for days of one digit.
    /// </summary>
    private IEnumerable<string> Planned => _phone.Pending.Values.OrderBy(static planned => planned.At).Select(static planned => $"{planned.At:d.HH:mm} {planned.Title}");

    /// <summary>
    /// With UTC, Now and UtcNow show the same hour, so states set in UTC can be compared with
    /// wishes in local time.
    /// </summary>
    [SetUp]
    public void SetZone() => Clock.Zone = TimeZoneInfo.Utc;

    /// <summary>
    /// Leaving at 14:20 puts the first slot at 15:20 and the next at 18:20, so a wish for 17:20
    /// waits until 18:20. In the morning the slots begin at 10:00 and go on at 13:00 and 16:00,
    /// which is where a wish for 14:20 on the third lands. A wish from before the departure gets no
    /// time.
    /// </summary>
    [TestCase("14:20", "2 14:20:05", "2 15:20:00", Description = "an hour after the player left")]
    [TestCase("14:20", "2 17:20", "2 18:20:00", Description = "then three hours on")]
    [TestCase("14:20", "3 14:20", "3 16:00:00", Description = "at night the grid jumps to the morning, and goes on from there")]
    [TestCase("14:20", "2 23:30", "3 10:00:00")]
    [TestCase("14:20", "3 06:00", "3 10:00:00")]
    [TestCase("21:30", "2 21:31", "3 10:00:00")]
    [TestCase("09:20", "2 09:21", "2 10:00:00", Description = "outside the hours the grid does not count")]
    [TestCase("05:10", "2 10:05", "2 13:00:00", Description = "the grid begins again in the morning")]
    [TestCase("14:20", "2 14:19", null)]
    public void RemindersKeepToTheDay(string left, string wished, string? comes) => Assert.That(Deliver(Usual, left, wished), Is.EqualTo(comes));

    /// <summary>
    /// The hours begin at 9:30 here. A slot at 9:10 still passes because its hour is nine, while a
    /// wish for 8:20 is moved to the morning and gets the full 9:30.
    /// </summary>
    [TestCase("08:10", "2 09:05", "2 09:10:00", Description = "the hour counts alone")]
    [TestCase("07:50", "2 08:20", "2 09:30:00")]
    public void AMovedReminderComesAtTheFullStartTime(string left, string wished, string comes) =>
        Assert.That(Deliver(Usual with { Start = new(9, 30, 0) }, left, wished), Is.EqualTo(comes));

    /// <summary>
    /// Steps of zero length form no grid, so 17:45 is kept instead of waiting for 18:20.
    /// </summary>
    [Test]
    public void WithoutADistanceItComesWhenItWishes() => Assert.That(Deliver(Usual with { Next = TimeSpan.Zero }, "14:20", "2 17:45"), Is.EqualTo("2 17:45:00"));

    /// <summary>
    /// The source hands over names and the row is looked up again by name, so each pair of id and
    /// state must be unique: of two equal rows only the first would run.
    /// </summary>
    [TestCaseSource(nameof(WishNames))]
    public void EachComesForAReason(string name)
    {
        var (reminder, _, begin, wish) = Wishes.First(row => NameOf(row) == name);
        // The states count from the clock at this moment. With five energy missing, 50 seconds for
        // the next one and eight minutes for the other four give 10:08:55.
        begin();
        var time = reminder.GetExecutionTime(Clock.Now);
        // A time that is not after now counts as no wish, whatever value the reminder returned.
        Assert.That(time > Clock.Now ? $"{time:d HH:mm:ss}" : null, Is.EqualTo(wish));
    }

    [Test]
    public void TheMostWelcomeComesAloneAndNothingThatIsNoLongerTrue()
    {
        NotificationManager.Init();
        BeginChallenge();
        BeginGifts();
        DailyRewardDataManager.CollectWeekDay(1);
        // The machine is ready at 10:09 and the chest at 10:30, so both fall to the slot at 11:00,
        // and only the chest gets it.
        Lay(Recharging(TokenType.CoffeeMachine, 9), Chest(LootBoxTokenState.Opening, Clock.UtcNow.AddMinutes(30)));
        // A hundred missing at two minutes each, the first in 50 seconds, are full at about 13:19,
        // which leads to the slot at 15:00.
        Board.SetEnergy(0, Clock.UtcNow.AddSeconds(50));
        Player.SetMinimised(true);
        // The challenge ends in the night, which is announced in the evening. The daily reward takes the place of the next challenge.
        Assert.That(Planned.Take(4), Is.EqualTo(["2.11:00 Your chest is open!", "2.15:00 You're full of energy again!", "2.19:00 The day isn't over yet", "3.10:00 Your daily gift is here"]));
        // The calls after one, three and seven days. Only their day is compared.
        Assert.That(Planned.Skip(4).Select(static planned => planned[..2]), Is.EqualTo(["3.", "5.", "9."]));
        Assert.That(DebugReminders.Read(), Does.Contain("Mon 2 Mar 11:00  Your chest is open!\n   Come and see what Eric packed."));

        // Coming back and leaving again makes a new plan. The board is laid without a chest this
        // time, so the machine gets the slot at 11:00.
        Player.SetMinimised(false);
        Lay(Recharging(TokenType.CoffeeMachine, 9));
        Board.SetEnergy(100, DateTime.MaxValue);
        Player.SetMinimised(true);
        Assert.That(Planned.First(), Is.EqualTo("2.11:00 Coffee Machine: full to the brim!"));
    }

    [Test]
    public void AfterANightAsleepOnlyTheDayThatBeginsIsPlanned()
    {
        NotificationManager.Init();
        BeginGifts();
        DailyRewardDataManager.CollectWeekDay(1);
        Player.SetMinimised(true);
        // Eight o'clock is before the hours begin, so today's gift is expected at 10:00 on the
        // same day.
        Player.SetDate(new(2026, 3, 4, 8, 0, 0, DateTimeKind.Utc));
        // What fell due in the meantime goes to the screen first; otherwise the count of zero
        // below would prove nothing.
        _phone.ShowDue(Clock.Now);
        Pass(3);
        // The player is still away: the new plan has to come without SetMinimised(false).
        Run.Game.Application.BeginFrameAt(Clock.UtcNow);
        Assert.That((_phone.Screen.Count, Planned.First()), Is.EqualTo((0, "4.10:00 Your daily gift is here")));
        // The player left on the second. The call after one day is over, and the others come on their days.
        Assert.That(Planned.Skip(1).Select(static planned => planned[..2]), Is.EqualTo(["5.", "9."]));
    }

    [Test]
    public void WhatHasNoWordsOrNoHoursIsLeftOut()
    {
        NotificationManager.Init();
        // Without any words the call after three days drops out, and with it the fifth.
        NotificationsConfig.Instance.With("_day3", new List<NotificationData>());
        Player.SetMinimised(true);
        Assert.That(Planned.Select(static planned => planned[..2]), Is.EqualTo(["3.", "9."]));
        Player.SetMinimised(false);
        // This cannot be read as a time of day, and without an end of the hours nothing at all is
        // planned. The two warnings below are counted over both departures.
        ConstantsConfig.NotificationsSettings.NotificationsEndTime = "late";
        Player.SetMinimised(true);
        Assert.That(Planned, Is.Empty);
        Assert.That(Logged(LogLevel.Warning).Where(static line => line.StartsWith("[Reminders]")), Has.Exactly(2).Items);
    }

    private static IEnumerable<string> WishNames() => Wishes.Select(NameOf);
    /// <summary>
    /// Trim removes the space that an empty state would leave at the end.
    /// </summary>
    private static string NameOf((BaseNotificationScheduler Reminder, string State, Action, string?) row) => $"{row.Reminder.Id} {row.State}".Trim();

    /// <summary>
    /// The first character of the wish is the day and the time starts at the third, so "2 17:20" is
    /// 17:20 on 2 March. Both times get a quarter of a second, which the result's format drops.
    /// MinValue is the answer for no delivery and becomes null.
    /// </summary>
    private static string? Deliver(DeliveryHours hours, string left, string wished)
    {
        var now = new DateTime(2026, 3, 2).Add(TimeSpan.Parse(left)).AddMilliseconds(250);
        var time = hours.GetDeliveryTime(new DateTime(2026, 3, int.Parse(wished[..1])).Add(TimeSpan.Parse(wished[2..])).AddMilliseconds(250), now, DateTime.MaxValue);
        return time == DateTime.MinValue ? null : $"{time:d HH:mm:ss}";
    }

    private static TokenData Recharging(TokenType type, int minutes)
    {
        var generator = Token(type, 4);
        ((ParentTokenModifier)generator.Modifier!).RechargeTime = Clock.UtcNow.AddMinutes(minutes);
        return generator;
    }

    private static TokenData Chest(LootBoxTokenState state, DateTime openTime)
    {
        var chest = Token(TokenType.LootBox, 1);
        ((LootBoxTokenModifier)chest.Modifier!).State = state;
        ((LootBoxTokenModifier)chest.Modifier).OpenTime = openTime;
        return chest;
    }

    /// <summary>
    /// The rows expect the next challenge at 04:00 on the third and the warning five hours before
    /// it, at 23:00.
    /// </summary>
    private static void BeginChallenge()
    {
        DailyChallengeDataManager.Init();
        TrialFeatures.Unlock(FeatureNames.DailyTasks);
    }

    /// <summary>
    /// The first gift is waiting at once, and its reminder wishes to come five seconds after the
    /// start.
    /// </summary>
    private static void BeginGifts()
    {
        DailyRewardDataManager.Init();
        TrialFeatures.Unlock(FeatureNames.DailyReward);
    }

    /// <summary>
    /// The rows expect the end at midnight before the fifth and the warning eight hours earlier, at
    /// 16:00.
    /// </summary>
    private static void BeginBakeOff() => TrialBakeOff.Start();
}
