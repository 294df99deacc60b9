/*
 * Runs the game against a fake store and checks when an update is looked for, started and
 * installed. A new store and a new run are set up before each test, and the store goes into the
 * run as part of its device. The tests set the store's answer and status, let game time pass, and
 * then read the calls it has listed, the reports held in memory or the banners in the scene.
 * Except in the test of the order itself, Reach takes the game to the store's first call, so the
 * answer must be decided before that.
 */
using Lumora.Online;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

/// <summary>Checks that a newer version is offered once in each run, by the store and then by the game's own banner.</summary>
public class StoreUpdateTests
{
    private readonly Player _player = new();
    private Store _store = null!;
    private TestGame _run = null!;

    [SetUp]
    public void Begin()
    {
        _store = new();
        // The cameras are copied in ahead of the game's own steps after the first scene, so they
        // exist when those steps run.
        _run = GameTest.Start(new()
        {
            Seed = 1,
            Device = new() { StoreUpdates = _store },
            BeforeFirstScene = Startup.BeforeFirstScene,
            AfterFirstScene = [static () => Resources.Load<SceneObject>("UI/Cameras")!.Copy(), .. Startup.AfterFirstScene],
        });
        _run.Game.Start();
        _run.Play(() => Assets.InitializeAsync());
    }

    [TearDown]
    public void End()
    {
        // Errors are copied before the run is disposed and asserted after it, so a failing check
        // still leaves no run open for the next test.
        var errors = _run.Errors.ToArray();
        _run.Dispose();
        Assert.That(errors, Is.Empty);
    }

    private static IEnumerable<string> Reports => PKBridgeManager.Instance.Native.Reports.InMemory
        .Select(r => $"{r["name"]} {r["extra1"]}").Where(r => r.StartsWith("update_"));

    [Test]
    public void TheStoreIsAskedWhenTheGameStandsAndTheBannerIsHere([Values] bool bannerFirst) => _run.Play(async () =>
    {
        // Neither half may be enough to reach the store; the two cases run them in both orders.
        Action download = static () => Assets.DownloadManager.BackgroundContentDownloader.Download().Forget(), startUp = StartupManager.InitOnLoad;
        LoadingPage.OnAssetsInited();
        await Wait.Seconds(0.2, Game.Running);
        (bannerFirst ? download : startUp)();
        // With start-up first there is no download to wait for, so the condition holds at once and
        // only the fixed wait below counts.
        await Wait.Until(() => !bannerFirst || BackgroundIsEmpty, Game.Running);
        await Wait.Seconds(0.2, Game.Running);
        Assert.That(_store.Calls, Is.Empty);

        (bannerFirst ? startUp : download)();
        await Wait.Until(() => BackgroundIsEmpty, Game.Running);
        await Wait.Seconds(0.2, Game.Running);
        Assert.That(_store.Calls, Is.EqualTo(["check", "start"]));
        Assert.That(await Assets.DownloadManager.IsDownloaded(AndroidGameUpdateManager.AssetAddress, Game.Running));
    });

    [Test]
    public void OneTapOnTheBannerInstallsOnce() => _run.Play(async () =>
    {
        await Reach(UpdateAvailability.Available);
        // The fake's status is a plain property that announces nothing, so the game can learn of a
        // value only by reading it before the next one replaces it.
        foreach (var status in new[] { UpdateStatus.Pending, UpdateStatus.Downloading, UpdateStatus.Downloaded })
        {
            _store.Status = status;
            await Wait.Seconds(0.1, Game.Running);
        }
        await _player.See("Restart");
        await Wait.Seconds(0.5, Game.Running);
        // The second tap comes while the first is being answered or just after; it must not add
        // another "install" to the calls.
        await _player.Tap("Restart");
        await _player.Tap("Restart");
        await Wait.Seconds(1, Game.Running);
        Assert.That(_store.Calls, Is.EqualTo(["check", "start", "install"]));
        Assert.That(Reports, Is.EqualTo(["update_popup_show native", "update_started Flexible", "update_popup_show ingame", "update_completed Flexible"]));
        Assert.That(Scene.FindAll<AndroidGameUpdateView>(), Is.Empty);
    });

    /// <summary>
    /// No answer at all (null) ends it just as NotAvailable does, while Unknown and InProgress
    /// still go on to a start.
    /// </summary>
    [TestCase(null, false)]
    [TestCase(UpdateAvailability.NotAvailable, false)]
    [TestCase(UpdateAvailability.Unknown, true)]
    [TestCase(UpdateAvailability.InProgress, true)]
    public void OnlyAPlainNoEndsItThere(UpdateAvailability? availability, bool starts) => _run.Play(async () =>
    {
        await Reach(availability);
        Assert.That(_store.Calls.Contains("start"), Is.EqualTo(starts));
    });

    /// <summary>
    /// A cancelled download still brings up one banner; a failed one brings up none.
    /// </summary>
    [TestCase(UpdateStatus.Failed, 0)]
    [TestCase(UpdateStatus.Cancelled, 1)]
    public void OnlyAFailedDownloadHasNoBanner(UpdateStatus status, int banners) => _run.Play(async () =>
    {
        await Reach(UpdateAvailability.Available);
        _store.Status = status;
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(Scene.FindAll<AndroidGameUpdateView>(), Has.Count.EqualTo(banners));
    });

    private static bool BackgroundIsEmpty => Assets.DownloadManager.BackgroundContentDownloader.Locations.Count == 0;

    /// <summary>
    /// Sets the answer before anything can call Check, which reads it at the moment of the call.
    /// The last short wait leaves time for what follows the check, such as the start.
    /// </summary>
    private async Task Reach(UpdateAvailability? availability)
    {
        _store.Availability = availability;
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        StartupManager.InitOnLoad();
        LoadingPage.OnAssetsInited();
        await Wait.Until(() => _store.Calls.Count > 0, Game.Running);
        await Wait.Seconds(0.1, Game.Running);
    }

    private sealed class Store : IStoreUpdates
    {
        public readonly List<string> Calls = [];
        public UpdateAvailability? Availability = UpdateAvailability.Available;

        public UpdateStatus Status { get; set; }

        public Task<UpdateAvailability?> Check()
        {
            Calls.Add("check");
            // The task is already complete, so an await on it goes on without a pause.
            return Task.FromResult(Availability);
        }

        public void Start() => Calls.Add("start");
        public void Install() => Calls.Add("install");
    }
}
