/*
 * Checks how waits, alarms, routines, async methods and events run on the game's frames, and how
 * they end. Most tests let code write words into the shared _heard list and compare the joined
 * text, so the order of events is tested along with their number. Time passes only through Step,
 * whose second argument is the length of a frame in seconds. Begin starts a game with one host
 * object whose Alive token and routines end when it is destroyed or the game is disposed.
 */
using System.Collections;
using Trying;

namespace Engine.Tests;

public class FlowTests
{
    private sealed class Host : Component;

    /// <summary>
    /// Its handler touches _heard, so the delegate holds on to this component. That is the link
    /// through which the log can name the object "Fault".
    /// </summary>
    private sealed class Faulty : Component
    {
        private int _heard;

        /// <summary>
        /// Adding a handler creates a new delegate, so the event is passed by ref for the caller's
        /// variable to receive it.
        /// </summary>
        public void Listen(ref Action<int, string, bool>? changed, string fault) => changed += (_, _, _) =>
        {
            _heard++;
            throw new FormatException(fault);
        };
    }

    private TestGame _game = null!;
    private Host _host = null!;
    private readonly List<string> _heard = [];
    private string Heard => string.Join(" ", _heard);

    [SetUp]
    public void Begin()
    {
        _game = new();
        _host = new SceneObject("Host").Add<Host>();
        _heard.Clear();
    }

    [TearDown]
    public void End() => _game.Dispose();

    [Test]
    public void AnAlarmRingsOnceAtTheTimeSetLastAndLeavesNoGarbage()
    {
        var rings = 0;
        var alarm = new Alarm(() => rings++);
        alarm.Set(0.1);
        alarm.Set(0.5);
        // These frames pass 0.1 second but not 0.5, so a ring here would come from the first
        // setting, which the second replaced.
        _game.Step(20);
        Assert.That(rings, Is.Zero);
        _game.Step(60);
        alarm.Set(0.1);
        alarm.Cancel();
        _game.Step(20);
        Assert.That(rings, Is.EqualTo(1));

        // Steps the game directly, so that the helper's own work is not measured.
        Assert.That(Memory.Taken(() =>
        {
            alarm.Set(0.01);
            _game.Game.Step();
        }), Is.Zero);
        // One ring from before and one for each run of the measured action, which therefore ran
        // three times.
        Assert.That(rings, Is.EqualTo(4));
    }

    [Test]
    public void ARoutineStepsOnceAFrameAndAfterStoppingItselfNeverAgain()
    {
        Routine self = null!;
        // The routine runs to its first yield inside this call, while self is still null. It may
        // use self only in later frames.
        self = _host.StartRoutine(Outer());
        for (var i = 0; i < 6; i++)
        {
            _heard.Add("|");
            _game.Step(1, 0.1);
        }

        // A wait that is over at once ends the step all the same. The outer iterator goes on in the frame in which the inner one ends.
        Assert.That(Heard, Is.EqualTo("1 a | b 2 | 3 | | 4 5 closed | |"));
        Assert.That(self.IsRunning, Is.False);

        IEnumerator Inner()
        {
            _heard.Add("a");
            yield return null;
            _heard.Add("b");
        }

        IEnumerator Outer()
        {
            try
            {
                _heard.Add("1");
                yield return Inner();
                _heard.Add("2");
                yield return Wait.Seconds(0, _host.Alive);
                _heard.Add("3");
                // At 0.1 second a frame, 0.15 takes two frames, hence the empty place between two
                // bars in the expected text.
                yield return Wait.Seconds(0.15, _host.Alive);
                _heard.Add("4");
                // Stopping from inside does not interrupt the code: it runs on to the next yield,
                // and only then is the iterator closed and its finally block run.
                self.Stop();
                _heard.Add("5");
                yield return null;
                _heard.Add("never");
            }
            finally
            {
                _heard.Add("closed");
            }
        }
    }

    /// <summary>
    /// Each ending closes the iterator at once, without a step. The finally blocks can report this
    /// because starting a routine already runs it into its try block.
    /// </summary>
    [Test]
    public void ARoutineEndsWithItsComponentOrWhenItIsStoppedByIteratorOrAltogether()
    {
        var other = new SceneObject("Other").Add<Host>();
        var first = Loop("first");
        _host.StartRoutine(first);
        _host.StartRoutine(Loop("second"));
        _host.StartRoutine(Loop("third"));
        other.StartRoutine(Loop("other"));

        _host.StopRoutine(first);
        Assert.That(Heard, Is.EqualTo("first"));
        _host.StopRoutines();
        Assert.That(Heard, Is.EqualTo("first second third"));
        other.Object.Destroy();
        Assert.That(Heard, Is.EqualTo("first second third other"));

        IEnumerator Loop(string name)
        {
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                _heard.Add(name);
            }
        }
    }

    /// <summary>
    /// The condition is not tested when the wait is made but once in each step, so the second step
    /// completes it. A token that has already ended wins over a delay of zero.
    /// </summary>
    [Test]
    public void AConditionIsTestedInLaterFramesAndADelayOfZeroIsNoWait()
    {
        var tests = 0;
        var until = Wait.Until(() => ++tests == 2, Game.Running);
        Assert.That(Wait.Seconds(0, Game.Running).IsCompletedSuccessfully);
        Assert.That(Wait.Seconds(0, new(true)).IsCanceled);
        Assert.That(tests, Is.Zero);
        _game.Step();
        Assert.That(until.IsCompleted, Is.False);
        _game.Step();
        Assert.That(until.IsCompletedSuccessfully);
    }

    [Test]
    public void ScaledTimeStandsAndIsCappedWhileRealTimeRunsOn()
    {
        var (scaled, real) = (Wait.Seconds(1, Game.Running), Wait.RealSeconds(1, Game.Running));
        // One frame of five seconds finishes the real wait, but counts for less than one second of
        // scaled time.
        _game.Step(1, 5);
        Assert.That((scaled.IsCompleted, real.IsCompleted), Is.EqualTo((false, true)));
        Clock.Scale = 0;
        _game.Step(20, 0.3);
        Assert.That(scaled.IsCompleted, Is.False);
        Clock.Scale = 5;
        // 0.2 second at five times the speed adds a full second, enough whatever the capped frame
        // gave.
        _game.Step(1, 0.2);
        Assert.That(scaled.IsCompleted);
    }

    /// <summary>
    /// One round runs at the start and one in each of ten frames, which makes 11. If such a short
    /// wait ended within its own frame, the loop would never give control back.
    /// </summary>
    [Test]
    public void ALoopOfTinyWaitsLetsTheFrameGo()
    {
        var rounds = 0;
        Loop().Forget();
        _game.Step(10);
        Assert.That(rounds, Is.EqualTo(11));

        async Task Loop()
        {
            while (true)
            {
                rounds++;
                await Wait.Seconds(0.00001, Game.Running);
            }
        }
    }

    [Test]
    public void AFlowEndsSilentlyWithItsOwnerAndWhoeverAwaitsTheWholeGoesOn()
    {
        Caller().Forget();
        // An async handler reaches the pump as a posted action.
        Action? clicked = async () => await Wait.Seconds(1, _host.Alive);
        clicked.Raise();
        _host.Object.Destroy();
        _game.Step(3);
        Assert.That(Heard, Is.EqualTo("finally closed"));
        Assert.That(_game.Errors, Is.Empty);

        async Task Caller()
        {
            // Destroying the host cancels the wait in Hide, so "hidden" is skipped. DoneWith takes
            // that cancellation as an end, which lets this method go on to "closed".
            await Hide(_host.Alive).DoneWith(_host.Alive);
            _heard.Add("closed");
        }

        async Task Hide(CancellationToken alive)
        {
            try
            {
                await Wait.Seconds(1, alive);
                _heard.Add("hidden");
            }
            finally
            {
                _heard.Add("finally");
            }
        }
    }

    /// <summary>
    /// The three faults come from an event, a posted action and a routine, and after each the
    /// neighbour still runs. The posted one has no object to name. The errors also show that posted
    /// actions run before routines in a step.
    /// </summary>
    [Test]
    public void OneFaultIsLoggedWithItsObjectAndStopsNobodyElse()
    {
        Action<int, string, bool>? changed = null;
        new SceneObject("Fault").Add<Faulty>().Listen(ref changed, "handler");
        changed += (number, text, flag) => _heard.Add($"{number} {text} {flag}");
        changed.Raise(1, "two", true);
        SynchronizationContext.Current!.Post(_ => throw new FormatException("posted"), null);
        SynchronizationContext.Current.Post(_ => _heard.Add("posted"), null);
        _host.StartRoutine(Fail());
        _game.Step();

        Assert.That(Heard, Is.EqualTo("1 two True posted"));
        Assert.That(_game.Errors, Is.EqualTo(["Fault: FormatException: handler", "FormatException: posted", "Host: FormatException: routine"]));

        IEnumerator Fail()
        {
            yield return null;
            throw new FormatException("routine");
        }
    }

    /// <summary>
    /// Once leaves before it raises the event again, so the inner round reaches only the second
    /// handler and writes b2. The outer round keeps the handlers it began with and then writes b1.
    /// </summary>
    [Test]
    public void HandlersMayLeaveOrCauseTheSameEventAgain()
    {
        Action<int>? changed = null;
        changed += Once;
        changed += value => _heard.Add($"b{value}");
        changed.Raise(1);
        Assert.That(Heard, Is.EqualTo("a1 b2 b1"));

        void Once(int value)
        {
            _heard.Add($"a{value}");
            changed -= Once;
            changed.Raise(value + 1);
        }
    }

    /// <summary>
    /// The game still counts as running while it quits, and the host is still active when the
    /// game's token ends. A fault in one of that token's callbacks must not keep the objects from
    /// ending after it.
    /// </summary>
    [Test]
    public void AGameEndsInOrder()
    {
        Application.PauseChanged += paused => _heard.Add($"paused {paused}");
        Application.Quitting += () => _heard.Add($"quitting {Game.IsRunning}");
        Game.Running.Register(() => throw new FormatException("a fault on the way"));
        Game.Running.Register(() => _heard.Add($"running ends {_host.IsActiveAndEnabled}"));
        _host.Alive.Register(() => _heard.Add("host ends"));
        _game.Dispose();
        Assert.That(Heard, Is.EqualTo("paused True quitting True running ends True host ends"));
        Assert.That(Game.IsRunning, Is.False);
    }

    [Test]
    public void NothingOfOneGameReachesTheNext()
    {
        var answer = new TaskCompletionSource();
        WaitForServer().Forget();
        _host.StartRoutine(Closing());
        Tween.Progress(_ => _heard.Add("tween"), 1);
        Clock.Scale = 3;
        _game.Dispose();
        Assert.That(Heard, Is.EqualTo("False True closed"));
        // The field was never cleared; a destroyed component compares equal to null.
        Assert.That(_host == null);

        _game = new();
        // The answer comes from another thread when the second game is already running. The
        // waiting method belongs to the first game, so it must not go on in the steps that follow.
        Task.Run(answer.SetResult).Wait();
        _game.Step(100);
        Assert.That(Heard, Is.EqualTo("False True closed"));
        Assert.That((Clock.Scale, Scene.Active.Roots.Count), Is.EqualTo((1f, 0)));

        async Task WaitForServer()
        {
            // The game's own token ends before anything is destroyed.
            using var ending = Game.Running.Register(() => _heard.Add($"{_host == null} {Wait.Seconds(0, Game.Running).IsCanceled}"));
            await answer.Task;
            _heard.Add("late answer");
        }

        IEnumerator Closing()
        {
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                _heard.Add("closed");
            }
        }
    }
}
