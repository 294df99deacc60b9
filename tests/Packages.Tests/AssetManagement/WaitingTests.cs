/*
 * Covers waiting for an operation handle: conditions and callbacks are chained onto Handle(), and
 * WaitAsync turns the whole into a task. Source.Trouble decides how a download goes, and Game.Step
 * moves the simulated frames on which a wait notices its end. Further tests cover the retry
 * resolver, start-up without a catalogue and nested progress values.
 */
using Engine;
using Trying;
using Velmoran.AssetManagement;

namespace Velmoran.Tests;

public class WaitingTests : ContentTests
{
    private static OperationHandle<Notice> Load(string address) => Addressables.Load<Notice>(address);

    [Test]
    public void WhatIsDoneSucceedsWithoutAFrameWhateverElseIsTrue()
    {
        var handle = Load(TrialContent.Notice);
        Source.Trouble = SourceTrouble.Offline;
        Device.Free = 0;
        var reports = new List<string>();

        // The token is already cancelled, the source is offline and the timeout is zero, so each
        // condition alone could end the wait. A finished handle must be noticed before them.
        var wait = handle.Handle()
            .SetCancellationToken(new(true)).SetCheckInternetReachability().SetTimeOut(TimeSpan.Zero)
            .SetProgress(new AssetManagement.Progress<float>(v => reports.Add($"{v}"))).SetOnComplete(n => reports.Add(n.Name))
            .WaitAsync();

        Assert.That(wait.IsCompletedSuccessfully);
        // The typed wait reports progress first and completion second. Without SetReleaseHandle
        // the handle stays valid.
        Assert.That(reports, Is.EqualTo(["1", "Notice"]));
        Assert.That(handle.IsValid);

        reports.Clear();
        var plain = ((OperationHandle)handle).Handle().SetReleaseHandle()
            .SetProgress(new AssetManagement.Progress<float>(v => reports.Add($"{v}"))).SetOnComplete(() => reports.Add("done"))
            .WaitAsync();
        Assert.That(plain.IsCompletedSuccessfully);
        // The untyped wait runs in the other order, completion before the last progress.
        Assert.That(reports, Is.EqualTo(["done", "1"]));
        Assert.That(handle.IsValid, Is.False);
    }

    [TestCase(SourceTrouble.Offline, typeof(InternetReachabilityException))]
    [TestCase(SourceTrouble.DiskFull, typeof(LowStorageFreeSpaceException))]
    [TestCase(SourceTrouble.Missing, typeof(DownloadDependenciesNotFoundException))]
    [TestCase(SourceTrouble.Failing, typeof(DownloadException))]
    [TestCase(SourceTrouble.Stalled, typeof(TimeoutException))]
    public void EveryEndHasItsErrorOneFrameAfterTheHandleWasGivenBack(SourceTrouble trouble, Type error)
    {
        Source.Trouble = trouble;
        var handle = Load(TrialContent.Notice);
        var wait = handle.Handle().SetCheckInternetReachability().SetTimeOut(Settings.Timeout).WaitAsync();
        // The handle is released one frame before the task fails. The loop therefore stops while
        // the wait is still open, and one more step brings the error.
        while (handle.IsValid)
            Game.Step();

        Assert.That(wait.IsCompleted, Is.False);
        Game.Step();
        // A task wraps its error in an AggregateException, so the real one is the inner exception.
        Assert.That(wait.Exception?.InnerException, Is.TypeOf(error));
    }

    [Test]
    public void OnlyAStalledDownloadTimesOut()
    {
        var began = Clock.RealTime;
        Source.Trouble = SourceTrouble.Stalled;
        Assert.That(Failure(Load(TrialContent.Large).Handle().SetTimeOut(Settings.Timeout).WaitAsync()), Is.TypeOf<TimeoutException>());
        // The stalled download ends after about 5 seconds, which is the limit passed in.
        Assert.That(Clock.RealTime - began, Is.EqualTo(5).Within(0.1));

        Source.Trouble = SourceTrouble.Slow;
        began = Clock.RealTime;
        Game.Play(() => Load(TrialContent.Large).Handle().SetTimeOut(Settings.Timeout).WaitAsync());
        // The slow download takes over 6 seconds, longer than that limit, and still succeeds. The
        // timeout therefore can't be measured from the start of the wait.
        Assert.That(Clock.RealTime - began, Is.GreaterThan(6));
    }

    [Test]
    public void ACancelledInstanceNeverAppears()
    {
        Source.Trouble = SourceTrouble.Stalled;
        using var cancel = new CancellationTokenSource();
        var wait = Addressables.Instantiate(TrialContent.Kitchen).Handle().SetCancellationToken(cancel.Token).WaitAsync();
        Game.Step();
        cancel.Cancel();

        Assert.That(Failure(wait), Is.InstanceOf<OperationCanceledException>());
        // The source recovers and ten frames pass, time enough for a late completion to put the
        // instance into the scene. The empty scene shows that cancelling reached the operation
        // itself.
        Source.Trouble = SourceTrouble.None;
        Game.Step(10);
        Assert.That(Scene.Active.Roots, Is.Empty);
    }

    [Test]
    public void AWaitForWhatWasGivenBackFailsAndLeavesTheInstanceAlone()
    {
        var handle = Addressables.Instantiate(TrialContent.Stool);
        handle.Release();

        Assert.That(Failure(handle.Handle().WaitAsync()), Is.TypeOf<InvalidHandleException>());
        // Releasing the handle doesn't destroy the instance, and neither may the failed wait.
        Assert.That(handle.Result.IsAlive());
    }

    /// <summary>
    /// The question is the number of the call whose answer is checked. With 2 allowed, the second
    /// call still gives Retry and the third gives Cancel; 0 allowed sets no limit, so even the
    /// hundredth gives Retry.
    /// </summary>
    [TestCase(0, 100, LoadingErrorResolve.Retry)]
    [TestCase(2, 2, LoadingErrorResolve.Retry)]
    [TestCase(2, 3, LoadingErrorResolve.Cancel)]
    public void AnAutomaticResolverRetriesAsOftenAsAllowed(int allowed, int question, LoadingErrorResolve answer)
    {
        ILoadingErrorResolver resolver = AutoRetryErrorResolver.Create(allowed);
        // Starts at 1 so that question - 1 answers are used up before the one that is checked.
        for (var i = 1; i < question; i++)
            resolver.GetResolve();
        Assert.That(resolver.GetResolve().Result, Is.EqualTo(answer));
    }

    [Test]
    public void StartUpNeverFailsAndCountsItsAttempts()
    {
        // The catalogue must be gone before the new game starts, because that game reads the same
        // content folder.
        File.Delete(Path.Combine(Content.RemoteFolder, "catalogue.json"));
        Game.Dispose();
        using var game = new TestGame(new GameOptions { ContentFolders = [Path.GetDirectoryName(Content.RemoteFolder)!] });

        // Each failed attempt logs one error. Without retry the count is ignored and one attempt
        // is made; with retry, 3 gives three attempts and 0 gives none.
        foreach (var (retry, count, errors) in new (bool, int?, int)[] { (false, null, 1), (false, 3, 1), (true, 3, 3), (true, 0, 0) })
        {
            // The log grows over all rounds, so each round is measured by its difference.
            var before = game.Errors.Count();
            game.Play(() => Assets.InitializeAsync(retry, count));
            Assert.That(game.Errors.Count() - before, Is.EqualTo(errors), $"{retry} {count}");
        }
        Assert.That(ResourceLocations.Get(TrialContent.Stool), Is.Null);
    }

    [Test]
    public void ProgressesAddUpAndNest()
    {
        var shown = 0f;
        // The capacity is the divisor: a group's value is the sum of its parts over the number
        // expected, not over the number created so far.
        var all = new Progresses("all", new AssetManagement.Progress<float>(v => shown = v), 2);
        var part = all.GetOrCreate<Progresses>("part")!.SetCapacity(2);

        part.GetOrCreate("a").Report(1);
        // One of two parts is done, so the part stands at 1 / 2 = 0.5 and the whole at 0.5 / 2 =
        // 0.25.
        Assert.That((part.Value, all.Value, shown), Is.EqualTo((0.5f, 0.25f, 0.25f)));
        part.GetOrCreate("b").Report(1);
        all.GetOrCreate("other").Report(1);
        Assert.That(shown, Is.EqualTo(1));
        // The name already belongs to a plain progress, so asking for a group under it gives null
        // and doesn't replace it.
        Assert.That(all.GetOrCreate<Progresses>("other"), Is.Null);
    }
}
