/*
 * Runs the real startup in a window and follows work across threads. A job posted to the worker
 * reports its thread, and a written config file must lead to a callback on the game's thread.
 * Leaving the using block ends the game, after which the worker must have ended too.
 */
using Lumora.Online;

namespace Lumora.Tests;

/// <summary>Tests the desktop layer in a window, because it uses a thread of its own only there.</summary>
public class DesktopSdkTests
{
    [Test]
    public void TheWorkerDeliversWatchesAndWritesAndEndsWithTheGame()
    {
        Thread? worker = null;
        using (var game = new WindowGame(new() { BeforeFirstScene = Startup.BeforeFirstScene }))
        {
            new BridgeWorker().Post(() => worker = Thread.CurrentThread);
            game.Play(() => Wait.Until(() => PKManager.Instance.IsInitialized && RemoteConfigProvider.IsInitialized, Game.Running));

            var updatedOn = 0;
            // Thread ids are never 0, so 0 means that the callback has not come yet.
            Pellkit.config.remoteConfigUpdated = () => updatedOn = Environment.CurrentManagedThreadId;
            // Written only after both services are ready, so that it counts as an update.
            DataFolder.Write(RemoteConfigFile.Name, "{}"u8);
            game.Play(() => Wait.Until(() => updatedOn != 0 && DataFolder.Exists(ReportFile.Name) && worker is not null, Game.Running));
            Assert.That(updatedOn, Is.EqualTo(Environment.CurrentManagedThreadId));
            Assert.That(worker, Is.Not.SameAs(Thread.CurrentThread));
        }
        Assert.That(worker!.IsAlive, Is.False);
    }
}
