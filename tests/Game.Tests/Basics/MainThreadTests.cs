/*
 * Checks the ways to run code later on the main thread: posted actions, calls delayed by seconds
 * or frames, calls that can be stopped or brought forward, and a lock with a waiting line. It also
 * checks the application events that the helper passes on. Time moves only when a test steps the
 * run, so results can be checked against exact frames.
 */
namespace Lumora.Tests;

public class MainThreadTests : GameTest
{
    [Test]
    public void PostedActionsRunInOrderBeforeTheFramesUpdate()
    {
        var heard = new List<string>();
        MainThreadHelper.ApplicationUpdate += () => heard.Add("update");
        var posting = Task.Run(() =>
        {
            Assert.That(MainThreadHelper.IsMainThread, Is.False);
            MainThreadHelper.Run(() =>
            {
                heard.Add("A");
                // Posted while the queue is being worked off: it goes behind B but still runs in
                // the same frame.
                MainThreadHelper.Run(() => heard.Add("C"));
            });
            MainThreadHelper.Run(() => heard.Add("B"));
        });
        // Makes sure all is posted before the step, and passes on a failed check from the other
        // thread.
        posting.Wait();
        Run.Step();
        Assert.That(heard, Is.EqualTo(["A", "B", "C", "update"]));
    }

    [Test]
    public void AnActionThatThrowsIsDroppedAndTheOthersFollow()
    {
        var ran = false;
        MainThreadHelper.Run(() => throw new InvalidOperationException("broken"));
        MainThreadHelper.Run(() => ran = true);
        Run.Step(2);
        Assert.That(ran);
        Assert.That(Run.Errors, Has.One.Contains("broken"));
    }

    /// <summary>
    /// Half a second is about 30 frames, so the call is still out after 29 and has run by 31. A
    /// delay of zero also waits for a step.
    /// </summary>
    [TestCase(0f, 1, 0)]
    [TestCase(0.5f, 31, 29)]
    public void DelayedCallsNeverRunInsideTheCall(float delay, int runsBy, int notBy)
    {
        var ran = false;
        DelayedCall.Run(delay, () => ran = true);
        Run.Step(notBy);
        Assert.That(ran, Is.False);
        Run.Step(runsBy - notBy);
        Assert.That(ran);
    }

    [Test]
    public void AStoppedCallNeverRunsAndGameTimeHoldsTheOthers()
    {
        var ran = 0;
        var stopped = DelayedCall.Run(0.1f, () => ran++);
        DelayedCall.Stop(stopped);
        // At scale 0 game time stands still, so 60 frames do not use up the 0.1 seconds;
        // afterwards 10 frames do.
        Clock.Scale = 0;
        DelayedCall.Run(0.1f, () => ran++);
        Run.Step(60);
        Assert.That(ran, Is.Zero);
        Clock.Scale = 1;
        Run.Step(10);
        Assert.That(ran, Is.EqualTo(1));
    }

    [TestCase(0)]
    [TestCase(2)]
    public void AFrameDelayEndsWithItsFrame(int frames)
    {
        var (began, ran) = (0L, -1L);
        MainThreadHelper.ApplicationUpdate += Begin;
        Run.Step(5);
        Assert.That(ran - began, Is.EqualTo(frames));

        // Starts the delay from within a frame's update, so that zero frames can mean this same
        // frame, and unsubscribes first so that it happens once.
        void Begin()
        {
            MainThreadHelper.ApplicationUpdate -= Begin;
            began = Clock.Frame;
            DelayedCall.Run(frames, () => ran = Clock.Frame);
        }
    }

    [Test]
    public void TheApplicationsLifeReachesWhoeverIsNoComponent()
    {
        var heard = new List<string>();
        MainThreadHelper.ApplicationFocusChanged += hasFocus => heard.Add($"focus {hasFocus}");
        MainThreadHelper.ApplicationPauseStatusChanged += isPaused => heard.Add($"paused {isPaused}");
        // By the time of the quit event the instance must already be gone.
        MainThreadHelper.ApplicationQuit += () => heard.Add($"quit {MainThreadHelper.Instance is null}");
        new SceneObject("Second").Add<MainThreadHelper>();
        Assert.That(Scene.FindAll<MainThreadHelper>(), Is.EqualTo([MainThreadHelper.Instance]), "a second one removes itself");

        Run.Game.Application.SetFocus(false);
        Run.Dispose();
        // Posted after the end of the run, this must be dropped and not run on the spot.
        MainThreadHelper.Run(() => heard.Add("late"));
        Assert.That(heard, Is.EqualTo(["focus False", "paused True", "quit True"]));
    }

    [TestCase(false, 0)]
    [TestCase(true, 1)]
    public void ACallCanBeTakenBackOrBroughtForward(bool now, int runs)
    {
        var ran = 0;
        var call = DelayedCallKillable.Run(0.1f, () => ran++);
        // With true the call runs inside Kill; in both cases the delay must not run it again
        // later.
        call.Kill(now);
        Assert.That(ran, Is.EqualTo(runs));
        Run.Step(10);
        Assert.That(ran, Is.EqualTo(runs));
    }

    [Test]
    public void OneFlowAtATimeEntersAndOneThatLeavesTheLineTakesNoPlace()
    {
        using var door = new SemaphoreSlim(1);
        using var leaving = new CancellationTokenSource();
        // The door is free, so taking the result here does not block.
        var first = door.WaitAsyncModal(default).Result;
        var left = door.WaitAsyncModal(leaving.Token);
        var second = door.WaitAsyncModal(default);
        // The cancelled flow stood ahead of the second in line. The second must still wait for the
        // first to leave, and then get the place.
        leaving.Cancel();
        StepUntilDone(left);
        Assert.That((left.IsCanceled, second.IsCompleted), Is.EqualTo((true, false)));
        first.Dispose();
        StepUntilDone(second);
        Assert.That(second.IsCompletedSuccessfully);

        // The lock answers from another thread, which may take longer than many frames.
        void StepUntilDone(Task task) => SpinWait.SpinUntil(() =>
        {
            Run.Step();
            return task.IsCompleted;
        }, 10_000);
    }
}
