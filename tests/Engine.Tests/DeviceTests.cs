/*
 * Checks what the game learns from its device and asks of it: focus and pause, alerts,
 * notifications, the on-screen keyboard, the stored device id and opening addresses. The tests
 * play the host's part by calling the application, the input or a trial device directly. Where the
 * end of the game matters, the game is disposed inside the test, and the lists that note events
 * live outside that block so they can be read afterwards.
 */
using Trying;

namespace Engine.Tests;

public class DeviceTests
{
    [Test]
    public void FocusAndPauseArriveInOrderAndPauseComesBeforeTheEnd()
    {
        var heard = new List<string>();
        using (var game = new TestGame())
        {
            Application.FocusChanged += focus => heard.Add($"focus {focus}");
            Application.PauseChanged += paused => heard.Add($"paused {paused}");
            Application.Quitting += () => heard.Add($"quitting {Game.IsRunning}");
            Game.Running.Register(() => heard.Add("flows end"));
            var application = game.Game.Application;
            application.SetFocus(false);
            // Repeating the same state must not raise a second event.
            application.SetFocus(false);
            application.SetPaused(true);
            application.SetPaused(false);
            application.SetFocus(true);
        }
        // The last three entries come from Dispose: a pause first, then Quitting while the game
        // still counts as running, and only then the cancelled token.
        Assert.That(heard, Is.EqualTo(["focus False", "paused True", "paused False", "focus True", "paused True", "quitting True", "flows end"]));
    }

    [Test]
    public void AMinimisedGameLooksAroundWhenTheMachineWakesUp()
    {
        using var game = new TestGame();
        var (heard, application, now) = (new List<bool>(), game.Game.Application, new DateTime(2026, 5, 1, 23, 0, 0, DateTimeKind.Utc));
        Application.PauseChanged += heard.Add;
        application.SetPaused(true);
        // The game is paused throughout, and the nine hour gap between two frames is taken for a
        // sleep of the machine. The pause is lifted after it and comes back by itself in the
        // seconds that follow, which gives true, false, true.
        foreach (var passed in (TimeSpan[])[default, TimeSpan.FromSeconds(0.1), TimeSpan.FromHours(9), TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(9)])
            application.BeginFrameAt(now += passed);
        Assert.That(heard, Is.EqualTo([true, false, true]));

        // The player opens the minimised window at the very moment when the machine wakes up.
        application.BeginFrameAt(now += TimeSpan.FromHours(1));
        // The player's own resume must cancel the return to pause that the wake-up had planned, or
        // the frame five seconds later would pause a window in use.
        application.SetPaused(false);
        application.BeginFrameAt(now + TimeSpan.FromSeconds(5));
        Assert.That(Application.IsPaused, Is.False);
    }

    [Test]
    public void AnAlertAnswersOnceAlsoWhileTheProgramCloses()
    {
        var answers = new List<int>();
        using (var game = new TestGame())
        {
            // An async method runs up to its first await at once, so the alert is already open on
            // the next lines.
            Ask().Forget();
            Ask().Forget();
            var first = Alert.Open[0];
            first.Choose(0);
            // The second choice on an answered alert is ignored.
            first.Choose(0);
            Assert.That(answers, Is.EqualTo([0]));
            Application.Quitting += () => Ask().Forget();
        }
        // The alert left open and the one opened during Quitting are both answered with Dismissed,
        // so no caller waits for ever.
        Assert.That(answers, Is.EqualTo([0, Alert.Dismissed, Alert.Dismissed]));

        async Task Ask() => answers.Add(await Alert.Show("Storage", "It is full", new AlertButton("Retry")));
    }

    [Test]
    public void NotificationsComeWhenDueAndRepeatOnceForAllMissedTimes()
    {
        var phone = new TrialNotifications();
        var noon = new DateTime(2026, 5, 1, 12, 0, 0);
        var once = phone.Schedule(new("Energy", "", noon));
        var daily = phone.Schedule(new("Gift", "", noon.AddHours(1)) { RepeatEvery = TimeSpan.FromDays(1) });
        // Cancelled before it is due, so it may never reach the screen.
        phone.Cancel(phone.Schedule(new("Never", "", noon)));

        Assert.That(Memory.Taken(() => phone.ShowDue(noon.AddSeconds(-1))), Is.Zero, "hosts ask in every frame");
        Assert.That(phone.Screen, Is.Empty);
        phone.ShowDue(noon);
        // By noon three days later the daily gift has missed 13:00 on three days. It appears once,
        // and its next time is 13:00 on that third day.
        phone.ShowDue(noon.AddDays(3));
        Assert.That(phone.Screen, Is.EqualTo(["Energy", "Gift"]));
        Assert.That(phone.Pending[daily].At, Is.EqualTo(noon.AddDays(3).AddHours(1)));

        phone.CancelAll();
        // Cancelling all also takes back what was already shown, noted here as a minus and the id.
        Assert.That(phone.Screen.Skip(2), Is.EqualTo([$"-{once}", $"-{daily}"]));
        Assert.That(phone.Pending, Is.Empty);
    }

    [Test]
    public void TheKeyboardTakesWhatIsTypedUpToItsLimit()
    {
        using var game = new TestGame();
        var keyboard = OnScreenKeyboard.Open("Mia");
        keyboard.CharacterLimit = 6;
        // The emoji takes two chars, and one backspace must remove both. Of the rest only three
        // characters fit, since Mia already uses 3 of the 6.
        Input.FeedText("😀\b and more");
        game.Step();
        Assert.That((keyboard.Text, keyboard.Status), Is.EqualTo(("Mia an", KeyboardStatus.Visible)));

        Input.FeedText("\b\b\b😀");
        Input.Feed(Key.Enter, true);
        // Typed after Enter in the same frame, so it comes too late to be part of the text.
        Input.FeedText("late");
        game.Step();
        Assert.That((keyboard.Text, keyboard.Status, keyboard.Active), Is.EqualTo(("Mia😀", KeyboardStatus.Done, false)));

        var next = OnScreenKeyboard.Open("");
        Input.Feed(Key.Escape, true);
        game.Step();
        Assert.That(next.Status, Is.EqualTo(KeyboardStatus.Cancelled));
    }

    [Test]
    public void TheDeviceIsKnownAgainInTheNextRun()
    {
        var folder = Directory.CreateTempSubdirectory("data").FullName;
        var ids = new List<string>();
        // Each round disposes its game before the next starts, so the id can only survive through
        // the data folder.
        for (var run = 0; run < 2; run++)
        {
            using var game = new TestGame(new GameOptions { DataFolder = folder });
            ids.Add(Device.Id);
        }
        Directory.Delete(folder, true);
        Assert.That(Guid.TryParse(ids[0], out _));
        Assert.That(ids[1], Is.EqualTo(ids[0]));
    }

    /// <summary>
    /// A refused address must return false and also never reach the device.
    /// </summary>
    [TestCase("https://example.com/help", true)]
    [TestCase("file:///etc/passwd", false)]
    [TestCase("settings", false)]
    public void OnlyWebAddressesAreOpened(string address, bool isOpened)
    {
        var device = new TestDevice();
        using var game = new TestGame(new GameOptions { Device = device });
        Assert.That(Device.OpenAddress(address), Is.EqualTo(isOpened));
        Assert.That(device.Opened, Has.Count.EqualTo(isOpened ? 1 : 0));
    }
}
