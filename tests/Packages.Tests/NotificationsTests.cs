/*
 * Follows local notifications through a pause and a return on a simulated phone. Schedulers are
 * registered once and run when the player is minimised; coming back cancels what is pending and
 * clears what was shown. The ids are also kept in the preferences, which the test reads beside the
 * device's own list.
 */
using Engine;
using Trying;

namespace Velmoran.Tests;

public class NotificationsTests
{
    private static readonly DateTime Noon = new(2026, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    private static IReadOnlyDictionary<int, LocalNotification> Pending => Device.Notifications.Pending;
    private static IEnumerable<string> Titles => Pending.Values.Select(static notification => notification.Title);

    [Test]
    public void APausePlansAndTheReturnTakesAllAway()
    {
        var phone = new TrialNotifications();
        using var game = Begin(phone);
        Notifications.Init();
        // A second Init must change nothing; the single set of titles below depends on that.
        Notifications.Init();
        // Both bells are of one scheduler type, so the later replaces the earlier with a warning
        // and Tea is never planned.
        foreach (var scheduler in (INotificationScheduler[])[new Bell("Tea"), new Bell("Cake"), new Gong()])
            Notifications.Register(scheduler);
        Player.SetMinimised(true);
        Assert.That(Titles, Is.EqualTo(["Cake", "Gong"]));
        // Id 1 is the bell's first notification, cancelled by its second; 2 is Cake and 3 is Gong.
        Assert.That(Preferences.GetText(AndroidLocalNotifications.NotificationsKey), Is.EqualTo("1,2,3,"), "a cancelled one stays noted until all go");
        Assert.That(game.Log.Single(static entry => entry.Level == LogLevel.Warning).Text, Does.StartWith("Bell notifications already scheduled."));

        // At 13:00 both Cake (12:30) and the first gong (13:00) are due, leaving only the gong
        // planned for 14:00.
        phone.ShowDue(Noon.AddHours(1));
        Assert.That(Pending.Single().Value.At, Is.EqualTo(Noon.AddHours(2)), "the gong goes on every hour");
        Player.SetMinimised(false);
        // A minus marks a shown notification being taken off the screen, here ids 2 and 3.
        Assert.That(phone.Screen, Is.EqualTo(["Cake", "Gong", "-2", "-3"]));
        Assert.That((Pending.Count, Preferences.GetText(AndroidLocalNotifications.NotificationsKey)), Is.EqualTo((0, "")));

        Notifications.Enabled = false;
        Player.SetMinimised(true);
        Assert.That(Pending, Is.Empty);
    }

    private static TestGame Begin(TrialNotifications phone)
    {
        var game = new TestGame(new GameOptions { Seed = 1, Device = new TestDevice { Notifications = phone } });
        // The zone and the time are fixed before anything is planned, so the expected times hold
        // on any machine.
        Clock.Zone = TimeZoneInfo.Utc;
        Clock.SetUtcNow(Noon);
        MainThreadHelper.BeforeSceneLoad();
        return game;
    }

    private sealed class Bell(string title) : INotificationScheduler
    {
        public void Execute(INotificationsManager manager)
        {
            // The second notification takes the place of the first.
            manager.Register("Bell", "Too early", "", Noon.AddMinutes(5));
            manager.Register("Bell", title, "", Noon.AddMinutes(30));
        }
    }

    private sealed class Gong : INotificationScheduler
    {
        public void Execute(INotificationsManager manager) => manager.RegisterRepeated("Gong", "Gong", "", TimeSpan.FromHours(1));
    }
}
