/*
 * Tests the job objects built on top of the asset calls: LoadingHandler, DownloadingHandler, the
 * simple loader component and BaseAssetLoader. Jobs are set up by chained calls, then run, and a
 * resolver or a shared token source decides what follows a failure. Mending repairs the source
 * from inside a resolver's answer, so a retry can succeed without the test stepping in, and
 * Watched records the states of a download. Complaints shows whether a failure stayed silent.
 */
using Engine;
using Trying;
using Velmoran.AssetManagement;
using static Velmoran.AssetManagement.DownloadingHandlerState;

namespace Velmoran.Tests;

public class JobTests : ContentTests
{
    private static TrialIcons Icons => Resources.Load<TrialIcons>(TrialContent.Icons)!;
    /// <summary>
    /// Warnings count as well as errors, so an empty list means real silence.
    /// </summary>
    private IEnumerable<string> Complaints => Game.Log.Where(e => e.Level > LogLevel.Info).Select(e => e.Text);

    [Test]
    public void ALoadJobSharesAssetsInstantiatesComponentsAndTriesAsLongAsItIsTold()
    {
        Source.Trouble = SourceTrouble.Failing;
        // The first two tries fail. The second question mends the source before Retry is answered,
        // so the third try succeeds.
        var resolver = new Mending(this, failures: 2);
        var job = new LoadingHandler(TrialContent.Kitchen).SetLoadingErrorResolver(resolver);
        var first = Result(job.LoadAsync<Lamp>());

        Assert.That(resolver.Asked, Is.EqualTo(2));
        // A component is placed anew by each load, so the same job gives two different lamps,
        // while the asset below is the shared one.
        Assert.That(Result(job.LoadAsync<Lamp>()), Is.Not.Null.And.Not.SameAs(first));
        Assert.That(Result(new LoadingHandler(TrialContent.Notice).LoadAsync<Notice>()), Is.Not.Null.And.SameAs(Assets.LoadAsync<Notice>(TrialContent.Notice).Result));
    }

    [Test]
    public void CancelEndsEveryJobThatSharesTheSource()
    {
        Source.Trouble = SourceTrouble.Slow;
        using var shared = new CancellationTokenSource();
        var unasked = new Answers(LoadingErrorResolve.Retry);
        var other = new LoadingHandler(TrialContent.Large).SetCancellationTokenSource(shared).SetLoadingErrorResolver(unasked).LoadAsync<Notice>();
        // The answer Cancel cancels the shared source and not just this job, which ends the slow
        // download of the other as well.
        var failing = new LoadingHandler(TrialContent.Missing).SetCancellationTokenSource(shared).SetLoadingErrorResolver(new Answers(LoadingErrorResolve.Cancel)).LoadAsync<Notice>();

        Assert.That(new[] { Failure(failing), Failure(other) }, Is.All.InstanceOf<OperationCanceledException>());
        // Being cancelled is no failure, so the other job's resolver is not consulted.
        Assert.That(unasked.Asked, Is.Zero);
    }

    [Test]
    public void WithoutAResolverAFailureIsSilent()
    {
        var download = new Watched();
        Game.Play(download.Add(TrialContent.Missing).DownloadAsync);
        // The task ends without an exception, so the state is the only sign that the download
        // failed.
        Assert.That(download.States, Is.EqualTo([InProgress, Failed]));
        Assert.That(Result(new LoadingHandler(TrialContent.Missing).LoadAsync<Notice>()), Is.Null);
        Assert.That(Complaints, Is.Empty);
    }

    [Test]
    public void ADownloadJobAnnouncesItsStatesAndTellsALateBarWhereItIs()
    {
        Source.Trouble = SourceTrouble.Failing;
        var job = new Watched();
        Game.Play(job.Add(TrialContent.Kitchen).SetLoadingErrorResolver(new Mending(this, failures: 1)).DownloadAsync);
        // One failure and one retry give the first four states. Completed comes twice, so an
        // override of OnStateChanged has to bear the repetition.
        Assert.That(job.States, Is.EqualTo([InProgress, Failed, InProgress, Completed, Completed]));

        var bar = new AssetManagement.Progress<float>();
        // The job is long done, so the bar has to receive the present value on being attached; no
        // further report would bring it.
        job.SetProgressTracker(bar);
        Assert.That(bar.Value, Is.EqualTo(1));

        var again = new Watched();
        Game.Play(again.Add(TrialContent.Kitchen).DownloadAsync);
        // With everything already there, the job goes straight to Completed without InProgress.
        Assert.That(again.States, Is.EqualTo([Completed]));
    }

    [Test]
    public void ACancelledDownloadJobStaysInProgress()
    {
        Source.Trouble = SourceTrouble.Stalled;
        using var source = new CancellationTokenSource();
        var job = new DownloadingHandler().Add(TrialContent.Large).SetCancellationTokenSource(source);
        var run = job.DownloadAsync();
        source.Cancel();
        Assert.That(Failure(run), Is.InstanceOf<OperationCanceledException>());
        // No final state follows a cancellation. Whoever needs to know that the job has ended must
        // await its task.
        Assert.That(job.State, Is.EqualTo(InProgress));
    }

    [Test]
    public void ASimpleLoaderPlacesItsTemplateBelowItself()
    {
        var loader = new SceneObject("Corner").Add<SimpleContentLoaderByAssetKey>();
        Assert.That(Failure(loader.GetResourceLocation()), Is.TypeOf<InvalidKeyException>());
        // Sets the private key field as stored data would; without a key, the call above fails.
        Json.Overwrite(loader, $$"""{ "_assetKey": "{{TrialContent.Kitchen}}" }""");
        Game.Play(async () =>
        {
            // The location is found first, then CreateResource places the template as a child of
            // the loader.
            await loader.GetResourceLocation();
            await loader.CreateResource();
        });
        Assert.That(loader.Object.Children.Single().Get<Lamp>(), Is.Not.Null);
    }

    [Test]
    public void ACatalogueTakesTheFirstEntryAndWarnsOfWhatItLacks()
    {
        var loader = new BaseAssetLoader<Sprite>(Icons);
        // The identifier is looked up in the catalogue and leads to the address of its first
        // entry.
        Assert.That(Result(loader.Load(new("Star"))).AssetReference!.Id, Is.EqualTo("Trials/Widgets/Star"));
        loader.Unload();
        Assert.That(Assets.AsyncOperationHandles.Contains(ResourceLocations.Get("Trials/Widgets/Star")!), Is.False);

        Assert.That(new[] { "Moon", "Moon", "Blank" }.Select(id => loader.Load(new(id)).Result.Asset), Is.All.Null);
        // Moon is reported both times, so warnings are not limited to one per identifier. Blank
        // has an entry, but its key is invalid.
        Assert.That(Complaints, Is.EqualTo(["AssetReference for Moon is missing!", "AssetReference for Moon is missing!", "Invalid key "]));
    }

    [Test]
    public void ALoaderKeepsTryingInSilenceUntilItsAssetComesOrItIsCancelled()
    {
        Source.Trouble = SourceTrouble.Failing;
        var (star, gone) = (new BaseAssetLoader<Sprite>(Icons), new BaseAssetLoader<Notice>(Icons));
        var (coming, never) = (star.Load(new("Star")), gone.Load(new("Gone")));
        // Two real seconds of failures must neither end the loads nor write to the log.
        Game.Play(() => Wait.RealSeconds(2, Engine.Game.Running));
        Source.Trouble = SourceTrouble.None;

        Assert.That(Result(coming).Asset, Is.Not.Null);
        Assert.That(never.IsCompleted, Is.False);
        gone.Cancel();
        // WhenAny ends without throwing even if the load was cancelled, so the next line can
        // accept either a cancelled task or a default result.
        Game.Play(() => Task.WhenAny(never));
        Assert.That(never.IsCanceled || never.Result == default);
        // Given a resolver, the loader asks it instead of trying on: one retry, then Cancel gives
        // a default result.
        Assert.That(Result(new BaseAssetLoader<Notice>(Icons).Load(new("Gone"), new Answers(LoadingErrorResolve.Retry, LoadingErrorResolve.Cancel))), Is.Default);
        Assert.That(Complaints, Is.Empty);
    }

    [Test]
    public void WhoeverAwaitsALoaderHearsNothingMoreWhenTheGameEnds()
    {
        Source.Trouble = SourceTrouble.Slow;
        var coming = new BaseAssetLoader<Sprite>(Icons).Load(new("Star"));
        Game.Dispose();
        // No frame runs after the game is gone, so Dispose itself has to cancel the task. TearDown
        // disposes of the game once more, which must do no harm.
        Assert.That(coming.Status, Is.EqualTo(TaskStatus.Canceled));
    }

    /// <summary>Answers Retry, and mends the source after the given number of failures.</summary>
    private sealed class Mending(JobTests test, int failures) : ILoadingErrorResolver
    {
        public int Asked { get; private set; }

        public Task<LoadingErrorResolve> GetResolve()
        {
            // The count goes up before the comparison, so with failures: 1 the first question
            // already mends the source.
            if (++Asked == failures)
                test.Source.Trouble = SourceTrouble.None;
            return Task.FromResult(LoadingErrorResolve.Retry);
        }
    }

    private sealed class Watched : DownloadingHandler
    {
        public List<DownloadingHandlerState> States { get; } = [];

        /// <summary>
        /// Repeated states are kept too, since the tests compare the whole sequence.
        /// </summary>
        protected override void OnStateChanged(DownloadingHandlerState state) => States.Add(state);
    }
}
