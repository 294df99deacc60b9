/*
 * Runs a countdown on the frames and the clock of the trial game and checks what it tells its
 * listeners. The handlers added before each test write into one shared list, so a comparison
 * covers the order and the number of events at once. Tests then step frames, move the clock or
 * take the focus away. The last one needs no timer and checks an event that can be held back.
 */
namespace Lumora.Tests;

public class TimerTests : GameTest
{
    private readonly List<string> _heard = [];
    private Timer _timer = null!;

    [SetUp]
    public void ListenToTimer()
    {
        // NUnit by default runs the cases on one instance, so the list would still hold what the
        // case before has heard.
        _heard.Clear();
        _timer = new();
        _timer.StopOnce += () => _heard.Add("once");
        _timer.Stop += () => _heard.Add("stop");
        _timer.Elapsed += () => _heard.Add("elapsed");
        _timer.Tick += left => _heard.Add($"{Math.Round(left.TotalSeconds)}");
    }

    [Test]
    public void UnevenFramesShowEverySecondOnceAndEndOnTime([Range(1, 8)] int seed)
    {
        var frames = new Random(seed);
        // A first frame of random length lets the countdown start at an odd moment, not on a whole
        // second.
        Run.Game.Step(frames.NextDouble());
        var start = Clock.RealTime;
        _timer.StartTimer(TimeSpan.FromSeconds(60));
        while (!_timer.IsElapsed)
            Run.Game.Step(0.016 + frames.NextDouble() * 0.0013);

        // The last four entries are once, stop, elapsed and the closing 0, which leaves 60 down to
        // 1.
        Assert.That(_heard.SkipLast(4), Is.EqualTo(Enumerable.Range(1, 60).Reverse().Select(s => $"{s}")));
        // A frame lasts at most 0.0173 seconds, so an end one frame late still lies within the
        // range.
        Assert.That(Clock.RealTime - start, Is.InRange(59.999, 60.02));
    }

    [TestCase(2, "2", "1", "once", "stop", "elapsed", "0")]
    [TestCase(0, "0", "once", "stop", "elapsed", "0")]
    [TestCase(-5, "-5", "once", "stop", "elapsed", "0")]
    public void CountsDownAndEndsWithAllEventsInOrder(int seconds, params string[] expected)
    {
        _timer.StartTimer(TimeSpan.FromSeconds(seconds));
        Run.Step(60 * 5);
        Assert.That(_heard, Is.EqualTo(expected));
    }

    [Test]
    public void AHandlerMayStartItAgainAndOnlyOneCountdownTicks()
    {
        var again = true;
        _timer.Elapsed += () =>
        {
            if (again)
                _timer.StartTimer(TimeSpan.FromSeconds(1));
            again = false;
        };
        _timer.StartTimer(TimeSpan.FromSeconds(1));
        Run.Step(60 * 5);
        // The one-time listener is gone after the first end, so "once" comes once. No 0 follows
        // the first "elapsed", as the timer is running again by then.
        Assert.That(_heard, Is.EqualTo(["1", "once", "stop", "elapsed", "1", "1", "stop", "elapsed", "0"]));
    }

    [Test]
    public void APausedOneKeepsItsTimeAndIgnoresFocus()
    {
        _timer.StartTimer(TimeSpan.FromSeconds(30));
        Run.Step(60 * 10 + 1);
        _timer.Pause();
        Run.Game.Application.SetFocus(false);
        Clock.SetUtcNow(Clock.UtcNow.AddHours(1));
        Run.Step(60);
        _timer.Unpause();
        Assert.That(_timer.TimeLeft.TotalSeconds, Is.EqualTo(20).Within(0.1));
        Assert.That(_timer.IsStarted);
    }

    [Test]
    public void AnEndPassedInTheBackgroundStillComesWithElapsed()
    {
        _timer.StartTimer(TimeSpan.FromSeconds(30));
        Run.Game.Application.SetFocus(false);
        Clock.SetUtcNow(Clock.UtcNow.AddHours(1));
        // The focus comes back and goes again with no frame between, and still the end must be
        // told, and only once.
        Run.Game.Application.SetFocus(true);
        Run.Game.Application.SetFocus(false);
        Run.Step(61);
        Assert.That(_heard, Is.EqualTo(["30", "once", "stop", "elapsed", "0"]));
    }

    [Test]
    public void ChangesThatWereHeldBackComeAsOne()
    {
        var raised = 0;
        var changed = new StateChangedEvent();
        changed.Event += () => raised++;
        changed.IsInvokeAllowed = false;
        changed.Invoke();
        changed.Invoke();
        Assert.That(raised, Is.Zero);
        changed.IsInvokeAllowed = true;
        Assert.That(raised, Is.EqualTo(1));
        // Nothing was invoked while it was closed this time, so opening it raises nothing.
        changed.IsInvokeAllowed = false;
        changed.IsInvokeAllowed = true;
        Assert.That(raised, Is.EqualTo(1));
    }
}
