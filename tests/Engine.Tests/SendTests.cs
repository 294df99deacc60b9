/*
 * Checks how Send hands work from another thread to the main one, which runs it while the game
 * steps and passes an exception back to the caller; when the game ends, a caller still waiting
 * gets a cancellation.
 */
using Trying;

namespace Engine.Tests;

public class SendTests
{
    [Test]
    public void AnotherThreadWaitsForTheMainOneAndGetsItsFailure()
    {
        using var game = new TestGame();
        var main = SynchronizationContext.Current!;
        var ranOn = 0;
        var sender = Task.Run(() =>
        {
            main.Send(_ => ranOn = Environment.CurrentManagedThreadId, null);
            main.Send(_ => throw new FormatException($"Ran on {ranOn}"), null);
        });
        // Without these steps the main thread would not take up the work, and the sender would go
        // on waiting.
        while (!sender.IsCompleted)
            game.Step();

        Assert.That(sender.Exception?.InnerException?.Message, Is.EqualTo($"Ran on {Environment.CurrentManagedThreadId}"));
        Assert.That(game.Errors, Is.Empty);
    }

    [Test]
    public void AWaitingThreadComesFreeWhenTheGameEnds()
    {
        var game = new TestGame();
        var main = SynchronizationContext.Current!;
        Exception? end = null;
        var sender = new Thread(() => end = Assert.Catch(() => main.Send(_ => { }, null))) { IsBackground = true };
        sender.Start();
        // The game must not end before the sender sleeps inside Send.
        SpinWait.SpinUntil(() => sender.ThreadState.HasFlag(ThreadState.WaitSleepJoin));
        game.Dispose();

        Assert.That(sender.Join(TimeSpan.FromSeconds(30)));
        Assert.That(end, Is.InstanceOf<OperationCanceledException>());
    }
}
