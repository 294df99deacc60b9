/*
 * Pins down the timing, order and end values of tweens, sequences, motion paths and waits by
 * stepping a test game's clock by hand. The helpers X and Y animate two fields of the fixture, Say
 * makes callbacks that write into a list, and Await writes there how an awaited task ended, so
 * that a test can compare the order of events as one string. End compares the game's errors with
 * the expected ones, which are none unless a test sets them. Expected numbers follow from the
 * seconds stepped so far, so changing a step means recalculating what comes after it.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class TweenTests
{
    private TestGame _game = null!;
    private readonly List<string> _heard = [];
    private float _x, _y;
    /// <summary>
    /// A test that provokes an error names it here, and End compares the list after the game is
    /// disposed. Begin empties it again.
    /// </summary>
    private string[] _errors = [];

    [SetUp]
    public void Begin()
    {
        _game = new();
        _heard.Clear();
        _x = _y = 0;
        _errors = [];
    }

    [TearDown]
    public void End()
    {
        _game.Dispose();
        Assert.That(_game.Errors, Is.EqualTo(_errors));
    }

    /// <summary>
    /// The start value is passed as a getter, not as a number, so the tween can read the field when
    /// it really starts.
    /// </summary>
    private Tween X(float end, double seconds) => Tween.Float(() => _x, x => _x = x, end, seconds);
    private Tween Y(float end, double seconds) => Tween.Float(() => _y, y => _y = y, end, seconds);
    private Action Say(string what) => () => _heard.Add(what);
    private string Heard => string.Join(" ", _heard);

    /// <summary>
    /// Tells the two ways of ending apart: a task that finishes adds the bare name, a cancelled one
    /// adds the name with "cancelled". Other exceptions pass through.
    /// </summary>
    private async Task Await(string name, Task tween)
    {
        try
        {
            await tween;
            _heard.Add(name);
        }
        catch (OperationCanceledException)
        {
            _heard.Add($"{name} cancelled");
        }
    }

    [Test]
    public void TheStartValueIsReadAfterTheDelayAndEachCallbackHasItsMoment()
    {
        var tween = X(10, 0.2).After(0.1).Loop(2)
            .OnStart(Say("start")).OnPlay(Say("play")).OnLoop(Say("loop")).OnCompleted(Say("complete")).OnKilled(Say("kill"));
        _game.Step(1, 0.05);
        // Half of the delay has passed, so the tween must still pick up this 6 as its start.
        _x = 6;
        Assert.That(_heard, Is.Empty);

        _game.Step(1, 0.15);
        // 0.2 seconds in all, less the delay of 0.1, is half of the 0.2 long round: 6 + (10 - 6) /
        // 2 = 8.
        Assert.That(_x, Is.EqualTo(8).Within(1e-4));
        tween.Pause();
        _game.Step(5, 0.1);
        Assert.That(_x, Is.EqualTo(8).Within(1e-4));
        tween.Resume();
        // The delay counts once and the two rounds take 0.4, which makes 0.5 in all; 0.2 had
        // passed before the pause, so these 0.3 seconds reach the end.
        _game.Step(3, 0.1);

        Assert.That(_x, Is.EqualTo(10));
        // "play" comes twice because resuming counts as playing again, and "loop" comes for the
        // last round too.
        Assert.That(Heard, Is.EqualTo("start play play loop loop complete kill"));
    }

    [Test]
    public void ThreeWhoAwaitOneTweenGoOnInTheirOrderInsideTheCompletingCall()
    {
        var tween = X(1, 1).OnCompleted(Say("callback"));
        foreach (var name in new[] { "1", "2", "3" })
            Await(name, tween.Ended(Game.Running)).Forget();

        // No step is made in this test, so the awaiting code has to go on inside this call, ahead
        // of the completion callback and of "after". Whoever awaits the finished tween later goes
        // on at once.
        tween.Kill(complete: true);
        _heard.Add("after");
        Await("late", tween.Completed(Game.Running)).Forget();

        Assert.That(Heard, Is.EqualTo("1 2 3 callback after late"));
        Assert.That(_x, Is.EqualTo(1));
    }

    [Test]
    public void AKilledTweenFreesWhoeverAwaitsItInTheWayHeChose()
    {
        var target = new SceneObject("Target");
        var tween = X(1, 1).BindTo(target);
        Await("ended", tween.Ended(Game.Running)).Forget();
        Await("completed", tween.Completed(Game.Running)).Forget();

        // Destroying the bound object kills the tween without completing it: Ended finishes
        // normally, while Completed is cancelled.
        target.Destroy();

        Assert.That(Heard, Is.EqualTo("ended completed cancelled"));
        Assert.That(tween.IsCompleted, Is.False);

        var isTold = false;
        target.Transform.ScaleTo(2, 1).OnKilled(() => isTold = true);
        Assert.That(isTold, "a tween of what is destroyed ends as it is made");

        var member = Y(1, 1);
        var sequence = new Sequence().Append(X(1, 0.1)).Append(member);
        Await("member", member.Ended(Game.Running)).Forget();
        // Of these 0.4 seconds the first member uses 0.1, so Y stands at 0.3 of its second when
        // the sequence is killed, and it stays there. Awaiting a member must end with its
        // sequence.
        _game.Step(2, 0.2);
        sequence.Kill();
        Assert.That(Heard, Does.EndWith(" cancelled member"));
        Assert.That((_y, member.IsRunning), Is.EqualTo((0.3f, false)));
    }

    /// <summary>
    /// Compares exact end values, without tolerance, for random frame lengths, and demands that a
    /// call is made once per round even when a frame jumps over several marks.
    /// </summary>
    [Test]
    public void SequencesLandExactlyWhateverTheFrameLengthsAre([Values] LoopKind kind, [Values(1, 2, 3)] int loops)
    {
        // The fixed seed makes a failure repeatable.
        var random = new Random(1);
        for (var round = 0; round < 100; round++)
        {
            (_x, _y) = (0, 0);
            var z = 0f;
            int between = 0, atStart = 0, atEnd = 0, inside = 0;
            // Takes 0.02 + 2 * 0.05 + 0.1 = 0.22 seconds. The first member goes to 3 and back to 0
            // before the second leads z to 4.
            var inner = new Sequence().Append(Tween.Float(() => z, v => z = v, 3, 0.05).After(0.02).Loop(2, LoopKind.Yoyo)).Call(() => inside++)
                .Append(Tween.Float(() => z, v => z = v, 4, 0.1).With(Eases.OutBack));
            // One round lasts 0.3 + 0.2 + 0.25 = 0.75 seconds. The inner sequence, inserted at
            // 0.4, runs until 0.62 and so overlaps the interval and the last move without
            // lengthening the round.
            var sequence = new Sequence()
                .InsertCall(0, () => atStart++)
                .Append(X(5, 0.3)).Join(Y(2, 0.1).After(0.1).With(Eases.InOutSine))
                .Interval(0.2).Call(() => between++)
                .Append(X(7, 0.25)).Insert(0.4, inner)
                .Call(() => atEnd++);
            sequence.Loop(loops, kind);
            while (sequence.IsRunning)
                _game.Step(1, random.NextDouble() * (round % 3 == 0 ? 2 : 0.1));

            // Two Yoyo rounds end back at the start, but one or three end at the far side like
            // Restart. Incremental adds the whole gain per round: three rounds bring x to 21.
            var (x, y, last) = kind switch
            {
                LoopKind.Yoyo when loops == 2 => (0f, 0f, 0f),
                LoopKind.Incremental => (7f * loops, 2f * loops, 4f * loops),
                _ => (7, 2, 4),
            };
            Assert.That((_x, _y, z), Is.EqualTo((x, y, last)));
            Assert.That((atStart, between, atEnd, inside), Is.EqualTo((loops, loops, loops, loops)));
        }
    }

    [TestCase(LoopKind.Restart)]
    [TestCase(LoopKind.Yoyo)]
    [TestCase(LoopKind.Incremental)]
    public void ASequenceBackAndForthLeadsLoopedSequencesInsideItBackToTheirStart(LoopKind inner)
    {
        var calls = 0;
        // One round lasts 0.2 seconds, so three take 0.6, and with the Y before them one way
        // through the whole takes 0.7: the 14 steps of 0.05.
        var nested = new Sequence().Append(X(3, 0.1)).Call(() => calls++).Append(X(2, 0.1));
        nested.Loop(3, inner);
        var whole = new Sequence().Append(Y(1, 0.1)).Append(nested);
        whole.Loop(2, LoopKind.Yoyo);

        _game.Step(1, 0);
        _game.Step(14, 0.05);
        // Incremental gains 2 in each of three rounds. Restart and Yoyo both finish the third
        // round going forward, at 2.
        Assert.That(_x, Is.EqualTo(inner == LoopKind.Incremental ? 6 : 2));
        Assert.That(calls, Is.EqualTo(3));
        _game.Step(14, 0.05);

        // The way back passes the nested call three more times, making 6, and must undo the three
        // inner rounds down to zero.
        Assert.That((_x, _y, calls, whole.IsCompleted), Is.EqualTo((0f, 0f, 6, true)));
    }

    [Test]
    public void OneEaseLeadsAWholeSequenceAndNoCallComesTwice()
    {
        var calls = 0;
        new Sequence().Append(X(1, 0.5)).Append(X(2, 0.5)).Call(() => calls++).With(Eases.OutBack);
        _game.Step(1, 0.1);
        // Both halves raise x by 1 in half a second, so x is twice the sequence's position, and
        // that position is the eased one.
        Assert.That(_x, Is.EqualTo(2 * Eases.OutBack(0.1f)).Within(1e-3));
        _game.Step(18, 0.05);
        // OutBack runs past the end and returns, so the call at the end is reached more than once
        // but may be made only once.
        Assert.That((_x, calls), Is.EqualTo((2f, 1)));
    }

    [Test]
    public void AMemberWhoseTargetIsDestroyedDropsOutAlone()
    {
        var target = new SceneObject("Token");
        var sequence = new Sequence().Append(target.Transform.MoveXTo(5, 0.3)).Append(X(1, 0.3)).OnCompleted(Say("complete"));
        _game.Step(1, 0.1);
        target.Destroy();
        _game.Step(3, 0.1);
        // The lost member's 0.3 seconds are still waited out: at 0.4 seconds X has done 0.1 of its
        // 0.3.
        Assert.That(_x, Is.EqualTo(1 / 3f).Within(1e-4));
        _game.Step(2, 0.1);
        Assert.That((_x, Heard), Is.EqualTo((1f, "complete")));
    }

    [Test]
    public void AMemberThatFailsEndsAloneAndIsLoggedWithItsTarget()
    {
        var target = new SceneObject("Broken");
        new Sequence().Append(Tween.Progress(_ => throw new FormatException("no"), 0.1).BindTo(target)).Join(X(1, 0.2));
        _game.Step(3, 0.1);
        Assert.That(_x, Is.EqualTo(1));
        // The message starts with the name of the bound object. End makes the comparison, so
        // nothing is asserted here.
        _errors = ["Broken: FormatException: no"];
    }

    [Test]
    public void WhatTakesNoTimeEndsOnItsFirstStep()
    {
        // Covers an empty sequence, no time, negative time, a lone call and a loop without length.
        // The last starts from the 3 that the second tween has just set, goes to 0 and back, which
        // leaves x at 3.
        var tweens = new[] { new Sequence(), X(3, 0), Y(4, -1), new Sequence().Call(Say("call")), X(0, 0).Loop(2, LoopKind.Yoyo) };
        Assert.That(tweens.All(t => t.IsRunning));
        // Even without time the end comes with a step, not on creation, so callbacks can still be
        // attached; a step of zero seconds is enough.
        _game.Step(1, 0);
        Assert.That(tweens.All(t => t.IsCompleted));
        Assert.That((_x, _y, Heard), Is.EqualTo((3f, 4f, "call")));
    }

    [Test]
    public void ATweenIsRewoundWithItsDelayAndKeepsItsStartValue()
    {
        var tween = X(1, 0.2).After(0.2);
        _game.Step(3, 0.1);
        // Rewinding also halts the tween: the next three steps would otherwise use up the delay
        // and move x.
        tween.Rewind();
        Assert.That(_x, Is.Zero);
        _game.Step(3, 0.1);
        tween.Resume();
        // These 0.2 seconds are the delay, which has to pass again; the step after them covers
        // half of the way.
        _game.Step(2, 0.1);
        Assert.That(_x, Is.Zero);
        _game.Step(1, 0.1);
        Assert.That(_x, Is.EqualTo(0.5f).Within(1e-4));

        tween.Restart(withDelay: false);
        // 0.2 seconds at half speed and then 0.05 at double speed each count as 0.1, together the
        // whole 0.2. That only works out because the restart skips the delay.
        tween.TimeScale = 0.5f;
        _game.Step(1, 0.2);
        tween.TimeScale = 2;
        _game.Step(1, 0.05);
        Assert.That((_x, tween.IsCompleted), Is.EqualTo((1f, true)));
    }

    [Test]
    public void ASequenceMayRestartItselfFromOneOfItsCalls()
    {
        var rounds = 0;
        // The callback captures the variable, so it has to exist before the sequence that is
        // assigned to it.
        Sequence sequence = null!;
        sequence = new Sequence().Append(X(1, 0.1)).Call(() =>
        {
            // The first two rounds start over from here, so the move to 2 is reached in the third
            // round only.
            if (++rounds < 3)
                sequence.Restart();
        }).Append(X(2, 0.1));
        _game.Step(10, 0.1);
        Assert.That((rounds, _x, sequence.IsCompleted), Is.EqualTo((3, 2f, true)));
    }

    [Test]
    public void AnEndlessTweenGoesOnUntilItIsKilled()
    {
        var o = new SceneObject("Wheel");
        var hand = new SceneObject("Hand") { Transform = { LocalAngles = new(0, 0, 20) } };
        o.Transform.TurnBy(-360, 1).Loop(-1);
        var ticks = new Sequence().Append(hand.Transform.TurnTo(-40, 0.8)).Join(Y(-60, 0.8)).Interval(0.2);
        ticks.Loop(-1, LoopKind.Incremental);
        // 50.25 seconds. The wheel is a quarter turn into its 51st round, -90 degrees or 270. The
        // ticks, at 0.8 + 0.2 seconds a round, have 50 rounds behind them and are 0.25 of 0.8 into
        // the next move.
        _game.Step(1005, 0.05);
        Assert.That(o.Transform.LocalAngles.Z, Is.EqualTo(270).Within(0.01));
        Assert.That(_y, Is.EqualTo(-60 * 50 - 60 * 0.25 / 0.8).Within(0.01));
        // Fifty turns of -60 are -3000 degrees, which is eight full circles and -120 more; 360 is
        // added to bring the result into the range the angles are reported in.
        Assert.That(hand.Transform.LocalAngles.Z, Is.EqualTo(20 - 2 * 60 - 60 * 0.25 / 0.8 + 360).Within(0.01));

        o.Transform.KillTweens();
        // An endless sequence has no last round, so completing it finishes the current one, the
        // 51st.
        ticks.Kill(complete: true);
        _game.Step(10);
        Assert.That(o.Transform.LocalAngles.Z, Is.EqualTo(270).Within(0.01));
        Assert.That(_y, Is.EqualTo(-60 * 51));
    }

    /// <summary>
    /// The three kinds of timer must agree on the frame even when the frame lengths do not add up
    /// exactly to the duration, hence many durations and frame rates.
    /// </summary>
    [Test]
    public void AWaitAndATweenOfTheSameTimeEndInTheSameFrame([Values(30, 50, 60, 120, 144)] int framesPerSecond)
    {
        for (var seconds = 0.05f; seconds < 2; seconds += 0.05f)
        {
            long tweenEnd = 0, callEnd = 0, waitEnd = 0;
            X(1, seconds).OnCompleted(() => tweenEnd = Clock.Frame);
            new Sequence().Interval(seconds).Call(() => callEnd = Clock.Frame);
            // Without synchronous continuation the frame could be read on another thread, after
            // the clock has moved on.
            Wait.Seconds(seconds, Game.Running).ContinueWith(_ => waitEnd = Clock.Frame, TaskContinuationOptions.ExecuteSynchronously);
            while (waitEnd == 0)
                _game.Step(1, 1.0 / framesPerSecond);
            Assert.That((tweenEnd, callEnd), Is.EqualTo((waitEnd, waitEnd)));
        }
    }

    [Test]
    public void PathsLeadThroughTheirPointsAtAnEvenSpeedAndTurnTheObject()
    {
        var o = new SceneObject("Token") { Transform = { Position = new(1, 0, 2) } };
        Vector3[] points = [new(1, 4, 2), new(9, 4, 2)];
        // The way is 4 up and 8 to the right, 12 in 1.2 seconds, so 0.2 seconds cover 2 units.
        o.Transform.MoveAlong(PathKind.Straight, points, 1.2, front: Vector2.UnitY);
        _game.Step(1, 0.2);
        Assert.That(Vector3.Distance(o.Transform.Position, new(1, 2, 2)), Is.LessThan(1e-3));
        // The front is the object's y axis, so moving up means no turn. The cosine accepts 0 as
        // well as values just under 360.
        Assert.That(Math.Cos(o.Transform.WorldAngles.Z * Math.PI / 180), Is.EqualTo(1).Within(1e-3));
        _game.Step(2, 0.2);
        // After 0.6 seconds 6 units are done: 4 up and 2 to the right, where the front points
        // right, at 270 degrees.
        Assert.That(Vector3.Distance(o.Transform.Position, new(3, 4, 2)), Is.LessThan(1e-3));
        Assert.That(o.Transform.WorldAngles.Z, Is.EqualTo(270).Within(0.1));
        _game.Step(4, 0.2);
        Assert.That(o.Transform.Position, Is.EqualTo(points[1]));

        // For Bezier the end point comes first in the list, as the check of At(1) shows; for
        // Smooth it comes last.
        foreach (var (kind, way) in new[] { (PathKind.Smooth, new Vector3[] { new(1, 3, 0), new(8, 0, 0) }), (PathKind.Bezier, [new(8, 0, 0), new(1, 5, 0), new(2, 0, 0)]) })
        {
            var path = new MotionPath(kind, Vector3.Zero, way, 20);
            var steps = Enumerable.Range(0, 20).Select(i => Vector3.Distance(path.At(i / 20f), path.At((i + 1) / 20f))).ToArray();
            // Equal steps of the parameter must cover nearly equal distances: the longest of the
            // 20 may exceed the shortest by less than a tenth.
            Assert.That(steps.Max() / steps.Min(), Is.LessThan(1.1), kind.ToString());
            Assert.That(path.At(1), Is.EqualTo(new Vector3(8, 0, 0)));
        }
    }

    [Test]
    public void TurningTakesTheShortWayAndSpeedSetsTheTime()
    {
        var o = new SceneObject("Hand") { Transform = { LocalAngles = new(0, 0, 350) } };
        // From 350 to 30 the short way is 40 degrees up through 360, so a quarter of the time
        // brings the hand to 0.
        o.Transform.TurnTo(30, 0.4);
        // The speed overrides the 99 seconds: 6 units at 30 per second take 0.2, and half of that
        // is done after the first step.
        var move = o.Transform.MoveLocalXTo(-6, 99).AtSpeed(30);
        _game.Step(1, 0.1);
        Assert.That(o.Transform.LocalAngles.Z, Is.EqualTo(0).Within(1e-3));
        Assert.That(o.Transform.LocalPosition.X, Is.EqualTo(-3).Within(1e-4));
        _game.Step(3, 0.1);
        Assert.That(o.Transform.LocalAngles.Z, Is.EqualTo(30).Within(1e-3));
        Assert.That(move.IsCompleted);

        var cut = o.Transform.MoveLocalXTo(6, 0).AtSpeed(30);
        // No step has been made since the tween was created, so completing it has to work before
        // its time is derived from the speed.
        o.Transform.KillTweens(complete: true);
        Assert.That((o.Transform.LocalPosition.X, cut.IsCompleted), Is.EqualTo((6, true)), "ended before it had a duration");
    }

    [Test]
    public void AttentionMovesComeBackAndStayWithinTheirStrength()
    {
        var t = new SceneObject("Button") { Transform = { LocalPosition = new(1, 2, 3), LocalScale = new(1, 1, 1) } }.Transform;
        t.ShakePosition(new(1, 0.5f, 0), 1);
        // With no vibration the punch is a single swing out to 1 + 0.45 and back.
        t.PunchScale(new(0.45f), 1, vibrato: 0);
        float farthest = 0, largest = 0;
        for (var i = 0; i < 100; i++)
        {
            _game.Step(1, 0.01);
            var off = t.LocalPosition - new Vector3(1, 2, 3);
            farthest = Math.Max(farthest, off.Length());
            largest = Math.Max(largest, t.LocalScale.X);
            // The strength limits each axis by itself, and an axis with strength 0 must not move
            // at all.
            Assert.That(Math.Abs(off.X) <= 1 && Math.Abs(off.Y) <= 0.5 && off.Z == 0);
        }
        Assert.That(farthest, Is.GreaterThan(0.3));
        Assert.That(largest, Is.EqualTo(1.45).Within(0.001));
        // After exactly one second both must be back at the original values without any remainder.
        Assert.That((t.LocalPosition, t.LocalScale), Is.EqualTo((new Vector3(1, 2, 3), Vector3.One)));

        t.Jump(new(5, 2, 3), 2, 2, 1);
        _game.Step(1, 0.25);
        // Two jumps in one second, so 0.25 is the top of the first: a quarter of the 4 units
        // across, and 2 above the starting height.
        Assert.That(Vector3.Distance(t.Position, new(2, 4, 3)), Is.LessThan(1e-3));
        _game.Step(3, 0.25);
        Assert.That(t.Position, Is.EqualTo(new Vector3(5, 2, 3)));
    }
}
