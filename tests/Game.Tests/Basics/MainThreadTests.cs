using Engine;
using Velmoran;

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
                MainThreadHelper.Run(() => heard.Add("C"));
            });
            MainThreadHelper.Run(() => heard.Add("B"));
        });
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
        Clock.Scale = 0;
        DelayedCall.Run(0.1f, () => ran++);
        Run.Step(60);
        Assert.That(ran, Is.Zero);
        Clock.Scale = 1;
        Run.Step(10);
        Assert.That(ran, Is.EqualTo(1));
    }
}
