/*
 * Tests foreground downloads and the background queue, which share one connection. A foreground
 * download interrupts the queue and lets it go on afterwards; an open
 * BackgroundContentLoadingScope holds it back for longer. Source.Attempts records the fetches in
 * order and _completed records what the queue announced, so the tests compare the two after a
 * number of frames. Thresholds, pauses and retries are therefore measured in steps of the game,
 * not in real time.
 */
using Engine;
using Trying;
using Velmoran.AssetManagement;

namespace Velmoran.Tests;

public class DownloadingTests : ContentTests
{
    private readonly List<string> _completed = [];

    private static BackgroundContentDownloader Queue => Manager.BackgroundContentDownloader;

    [SetUp]
    public void Listen()
    {
        // NUnit uses one instance of the class for all its tests, so the list has to be emptied.
        // The SetUp of the base class runs earlier, so the game is already there.
        _completed.Clear();
        BackgroundContentDownloader.DownloadCompleted += l => _completed.Add(l.PrimaryKey);
    }

    /// <summary>
    /// Null and 0 both mean one try per question, and 3 means three. With three questions, that
    /// makes 1 × 3 = 3 or 3 × 3 = 9 attempts.
    /// </summary>
    [TestCase(null, 3)]
    [TestCase(0, 3)]
    [TestCase(3, 9)]
    public void AForegroundDownloadTriesAsOftenAsAskedThenPutsTheQuestion(int? retryCount, int attempts)
    {
        Source.Trouble = SourceTrouble.Failing;
        var resolver = new Answers(LoadingErrorResolve.Retry, LoadingErrorResolve.Retry, LoadingErrorResolve.Cancel);

        Assert.That(Failure(Manager.DownloadDependenciesAsync(TrialContent.Notice, default, null, resolver, retryCount)), Is.InstanceOf<OperationCanceledException>());
        Assert.That((Source.Attempts.Count, resolver.Asked), Is.EqualTo((attempts, 3)));
        // Without a resolver there is no question to put, and the error goes to the caller.
        Assert.That(Failure(Manager.DownloadDependenciesAsync(TrialContent.Notice)), Is.TypeOf<DownloadException>());
    }

    [Test]
    public void AMissingFileAndACancellationAreNotTriedAgain()
    {
        var resolver = new Answers(LoadingErrorResolve.Retry);
        Assert.That(Failure(Manager.DownloadDependenciesAsync(TrialContent.Missing, default, null, resolver, 5)), Is.TypeOf<DownloadDependenciesNotFoundException>());
        Source.Trouble = SourceTrouble.Stalled;
        using var cancel = new CancellationTokenSource();
        var download = Manager.DownloadDependenciesAsync(TrialContent.Notice, cancel.Token, null, resolver, 5);
        cancel.Cancel();
        Assert.That(Failure(download), Is.InstanceOf<OperationCanceledException>());
        // One attempt for the missing file and one for the cancelled download: neither the five
        // retries nor the resolver came into play.
        Assert.That((Source.Attempts.Count, resolver.Asked), Is.EqualTo((2, 0)));
    }

    [Test]
    public void WhatIsThereIsReportedAndDisturbsNothing()
    {
        Game.Play(() => Manager.DownloadDependenciesAsync(TrialContent.Kitchen));
        var progress = new AssetManagement.Progress<float>();
        // The download above interrupted the queue; these frames let it run again, so that there
        // is a token source to compare.
        Game.Step(2);
        var run = Queue.CancellationTokenSource;

        Assert.That(Manager.DownloadDependenciesAsync(TrialContent.Kitchen, default, progress).IsCompletedSuccessfully);
        Assert.That(progress.Value, Is.EqualTo(1));
        // An interrupted queue would have a new source, so the same one shows that asking for
        // content already there leaves it running.
        Assert.That(Queue.CancellationTokenSource, Is.SameAs(run).And.Not.Null);
    }

    [Test]
    public void TheQueueFetchesOneThingAtATimeAndTellsOnce()
    {
        Source.Trouble = SourceTrouble.Slow;
        Queue.Add(TrialContent.Notice);
        Queue.Add(TrialContent.Notice);
        Queue.Add(TrialContent.Stool);
        Queue.Add(TrialContent.Bare);
        // Four calls leave two entries: Notice is listed once, and Stool has nothing to fetch.
        Assert.That(Queue.Locations, Has.Count.EqualTo(2));
        Queue.Download().Forget();
        // A second call must not start a second loop, which would fetch Bare alongside Notice.
        Queue.Download().Forget();
        Game.Step(3);
        Assert.That((Source.Attempts, Queue.Progress!.Key), Is.EqualTo((new[] { "Shared" }, TrialContent.Notice)));
        // Added while the queue is busy, Kitchen has to be picked up without another call to
        // Download.
        Queue.Add(TrialContent.Kitchen);

        Game.Step(120);
        Assert.That(_completed, Is.EqualTo([TrialContent.Notice, TrialContent.Bare, TrialContent.Kitchen]));
        Assert.That(Queue.Locations, Is.Empty);
    }

    [Test]
    public void AForegroundDownloadHasTheConnectionToItself()
    {
        Source.Trouble = SourceTrouble.Slow;
        Queue.Add(TrialContent.Large);
        Queue.Download().Forget();
        Game.Step(60);
        using (new BackgroundContentLoadingScope(cancel: false))
        {
            // This stops Large midway. The end of the download would let the queue go on, but the
            // surrounding scope is still open.
            Game.Play(() => Manager.DownloadDependenciesAsync(TrialContent.Notice));
            Game.Step(60);
            Assert.That(Source.Attempts, Is.EqualTo(["Large", "Shared"]), "an open scope keeps the queue from starting again");
        }

        Game.Step(60 * 10);
        Assert.That(_completed, Is.EqualTo([TrialContent.Large]));
        // The last fetch begins at a position above 0, so Large was continued and not started
        // over.
        Assert.That(Source.Begins[^1], Is.Positive, "what had arrived is not fetched again");
    }

    // Every foreground download stops an idle queue and starts it again. Loops that went on would announce each download several times.
    [Test]
    public void HoweverOftenTheQueueIsInterruptedItTellsOnce()
    {
        for (var i = 0; i < 20; i++)
        {
            new BackgroundContentLoadingScope(cancel: true).Dispose();
            // Waiting 0, 1 or 2 frames in turn interrupts the loop at different points, at times
            // twice in the same frame.
            Game.Step(i % 3);
        }
        Source.Trouble = SourceTrouble.Slow;
        // Nothing calls Download here; the last scope to close has already set the queue going.
        Queue.Add(TrialContent.Notice);
        Game.Step(60);
        Assert.That(_completed, Is.EqualTo([TrialContent.Notice]));
        Assert.That(Source.Attempts, Has.Count.EqualTo(1));
    }

    [Test]
    public void AFailingThingHasThreeTriesAndAMissingOneIsForgotten()
    {
        Queue.Add(TrialContent.Damaged);
        Queue.Add(TrialContent.Missing);
        Queue.Add(TrialContent.Notice);
        Queue.Download().Forget();
        Game.Step(60);

        // Damaged gets three tries, then makes way for the others. Missing is dropped after one,
        // and Damaged has three more when it is alone again.
        Assert.That(Source.Attempts, Is.EqualTo(["Damaged", "Damaged", "Damaged", "Missing", "Shared", "Damaged", "Damaged", "Damaged"]));
        Assert.That(_completed, Is.EqualTo([TrialContent.Notice]));
        Assert.That(Queue.Locations.Single().PrimaryKey, Is.EqualTo(TrialContent.Damaged));
        Game.Step(60 * 4);
        Assert.That(Source.Attempts, Has.Count.EqualTo(8), "after a pass in vain it rests");
        Game.Step(60 * 2);
        // The pause is longer than the first 240 frames and over within the next 120; then three
        // more tries make 8 + 3 = 11.
        Assert.That(Source.Attempts, Has.Count.EqualTo(11));
    }

    [Test]
    public void TheQueueWaitsForTheNetworkAndForSpace()
    {
        Source.Trouble = SourceTrouble.Offline;
        Queue.Add(TrialContent.Notice);
        Queue.Add(TrialContent.Bare);
        Queue.Download().Forget();
        Game.Step(600);
        Assert.That(Source.Attempts, Is.Empty);

        Source.Trouble = SourceTrouble.None;
        // The configuration asks for 50 to stay free: 49 holds the queue back, and exactly 50
        // below is enough.
        Device.Free = 49;
        var resolver = new Answers(LoadingErrorResolve.Cancel, LoadingErrorResolve.Retry);
        Queue.SetLowStorageSpaceResolver(resolver);
        Game.Step(10);
        Assert.That(Source.Attempts, Is.Empty);
        // The first answer is Cancel, yet the queue goes on asking, so a refusal does not end it.
        Assert.That(resolver.Asked, Is.GreaterThan(2));
        Device.Free = 50;
        Game.Step(10);
        Assert.That(_completed, Is.EqualTo([TrialContent.Bare, TrialContent.Notice]));
    }

    [Test]
    public void AHandlerThatThrowsIsLoggedAndTheThingIsDone()
    {
        // This handler comes after the one from Listen, which has noted the download by the time
        // this one throws.
        BackgroundContentDownloader.DownloadCompleted += _ => throw new InvalidOperationException("Not my day");
        Queue.Add(TrialContent.Notice);
        Queue.Download().Forget();
        Game.Step(60);
        Assert.That(_completed, Has.Count.EqualTo(1));
        Assert.That(Game.Errors.Single(), Does.Contain("Not my day"));
    }

    [Test]
    public void AnEmptiedQueueKeepsTheOrderOfWhatComesLater()
    {
        foreach (var round in new[] { "First", "Second" })
        {
            foreach (var name in new[] { "A", "B", "C" })
                Content.Write($"Remote/Trials/{round}{name}/Notice.json", "{}");
        }
        Content.Pack();
        Restart();
        Listen();
        // The queue starts with nothing to do and has to notice what is added later. The second
        // round arrives after the first has been worked off.
        Queue.Download().Forget();
        foreach (var round in new[] { "First", "Second" })
        {
            foreach (var name in new[] { "A", "B", "C" })
                Queue.Add($"Trials/{round}{name}/Notice");
            Game.Step(10);
        }
        Assert.That(Source.Attempts, Is.EqualTo(["FirstA", "FirstB", "FirstC", "SecondA", "SecondB", "SecondC"]));
    }
}
