/*
 * Checks how Addressables finds, downloads, caches, shares and releases content. Begin gives each
 * test its own TrialContent and a TestGame that runs on it. Restart replaces only the game, so the
 * data folder carries over as between two launches. NotedSource.Install puts a source in place
 * that can be offline, slow, stalled or faulty, and Step moves the game on by frames. A download
 * size of zero serves as the proof that content is on the device, and a positive one that it still
 * has to be fetched.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Trying;

namespace Engine.Tests;

public class AddressablesTests
{
    /// <summary>
    /// Destroys its own object while that wakes, so an instance made from a template with it is
    /// gone before the caller gets it.
    /// </summary>
    private sealed class Shy : Component
    {
        protected override void OnWake() => Object.Destroy();
    }

    private TrialContent _content = null!;
    private TestGame _game = null!;

    [SetUp]
    public void Begin()
    {
        _content = new();
        _game = new(_content.Options());
    }

    /// <summary>
    /// The game goes first, because it works on the folders that the content owns.
    /// </summary>
    [TearDown]
    public void End()
    {
        _game.Dispose();
        _content.Dispose();
    }

    /// <summary>
    /// The old game must be gone before the new one opens the same folders. Catalogue and settings
    /// written before this call are there when the new game starts.
    /// </summary>
    private void Restart()
    {
        _game.Dispose();
        _game = new(_content.Options());
    }

    /// <summary>
    /// Single makes a test fail both when the key is unknown and when it fits several entries.
    /// </summary>
    private static ResourceLocation Find(object key) => Addressables.Locate(key).Result!.Single();
    /// <summary>
    /// The bytes still to be fetched for a key, with the bundles that it depends on. A partly
    /// fetched bundle counts in full.
    /// </summary>
    private static long SizeOf(object key) => Addressables.GetDownloadSize(key).Result;
    /// <summary>
    /// The cached name goes on after the bundle's own name, hence the pattern. Single also proves
    /// that no second version lies beside it.
    /// </summary>
    private string CachedFile(string bundle) => Directory.GetFiles(Path.Combine(_content.DataFolder, "Bundles"), $"Trials-{bundle}.*").Single();

    /// <summary>
    /// Blocks every thread that the pool may have, then asks for a size. The answer has to come
    /// without a pool thread.
    /// </summary>
    [Test]
    public void WhatIsNotOnTheDeviceIsKnownWhileAllThreadsAreBusy()
    {
        ThreadPool.GetMaxThreads(out var most, out var ports);
        using ManualResetEventSlim answered = new(), free = new();
        var isLate = false;
        // A thread of its own, since the pool has none left. If no answer comes within five
        // seconds it frees the pool, so the test fails through isLate and does not hang.
        var watch = new Thread(() =>
        {
            isLate = !answered.Wait(TimeSpan.FromSeconds(5));
            free.Set();
        });
        // The pool accepts no maximum below the number of processors, so this is the smallest that
        // can be filled.
        ThreadPool.SetMaxThreads(Environment.ProcessorCount, ports);
        var busy = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => Task.Run(free.Wait)).ToArray();
        watch.Start();
        var size = SizeOf(TrialContent.Notice);
        answered.Set();
        watch.Join();
        Task.WaitAll(busy);
        // The limit holds for the whole process, so it is put back for the tests that follow.
        ThreadPool.SetMaxThreads(most, ports);
        Assert.That((size > 0, isLate), Is.EqualTo((true, false)));
    }

    [Test]
    public void AnEntryHasOneLocationWhateverItIsAskedBy()
    {
        var kitchen = Find(TrialContent.Kitchen);

        Assert.That(Find(new AssetReference(TrialContent.Kitchen)), Is.SameAs(kitchen));
        Assert.That(Find(new AssetLabelReference("Preview")), Is.SameAs(kitchen));
        // Several keys narrow the search: "Trials" alone finds 11 entries, but only the kitchen
        // answers to "Preview" too.
        Assert.That(Addressables.LocateAll(["Preview", "Trials"]).Result, Is.EqualTo([kitchen]));
        Assert.That(Addressables.Locate("Trials").Result, Has.Count.EqualTo(11));
        // An address is compared as it is written and not resolved like a path. An unknown one
        // gives an empty list, not an error.
        Assert.That(Addressables.Locate("Trials/../Rooms/Kitchen").Result, Is.Empty);
        Assert.That((kitchen.PrimaryKey, kitchen.ResourceType), Is.EqualTo((TrialContent.Kitchen, typeof(SceneObject))));
    }

    [Test]
    public void WhatWasFetchedOnceWorksOfflineAfterARestart()
    {
        // The stool needs no download even on a fresh device, and loads before anything has been
        // fetched.
        Assert.That(SizeOf(TrialContent.Stool), Is.Zero);
        Assert.That(Addressables.Load<Lamp>(TrialContent.Stool).Result, Is.Not.Null);
        Assert.That(SizeOf(TrialContent.Kitchen), Is.GreaterThan(SizeOf(TrialContent.Notice)), "it needs both bundles");

        var download = Addressables.Download([TrialContent.Kitchen]);
        Assert.That(download.Status, Is.EqualTo(OperationStatus.Succeeded));
        // Positive rules out that both numbers are equal only because both are zero.
        Assert.That(download.DownloadedBytes, Is.EqualTo(download.TotalBytes).And.Positive);
        Restart();
        // From here on nothing can be fetched, so whatever loads comes from the cache.
        NotedSource.Install(SourceTrouble.Offline);

        Assert.That(SizeOf(TrialContent.Kitchen), Is.Zero);
        var kitchen = Addressables.Load<Lamp>(TrialContent.Kitchen);
        Assert.That(kitchen.Result!.Notice!.Text, Is.EqualTo("Fetched from far away"));
        // The lamp's notice and the one loaded by its own address are one object, not two copies.
        Assert.That(Addressables.Load<Notice>(TrialContent.Notice).Result, Is.SameAs(kitchen.Result.Notice));
        // Both keys lead to the same entry, which is returned once.
        Assert.That(Addressables.LoadAll<SceneObject>([TrialContent.Kitchen, "Preview"]).Result, Is.EqualTo([kitchen.Result.Object]));
    }

    /// <summary>
    /// The file whole.txt lies in Tales, and each folder directly below becomes one download.
    /// Fetching First/Page therefore brings First/Pictures/Hat along, one level deeper, but leaves
    /// Second alone.
    /// </summary>
    [Test]
    public void AFolderBesideAWholeFileComesWithAllThatLiesBelowIt()
    {
        const string Page = "Trials/Tales/First/Page", Picture = "Trials/Tales/First/Pictures/Hat";
        _content.Write("Remote/Trials/Tales/whole.txt", "");
        foreach (var address in (string[])[Page, Picture, "Trials/Tales/Second/Page"])
            _content.Write($"Remote/{address}.json", """{ "$type": "Notice" }""");
        // Packing must come before the restart, so that the new game starts with a catalogue that
        // knows these entries.
        _content.Pack();
        Restart();

        Assert.That(Addressables.Download([Page]).Status, Is.EqualTo(OperationStatus.Succeeded));
        Assert.That((SizeOf(Page), SizeOf(Picture)), Is.EqualTo((0, 0)));
        Assert.That(SizeOf("Trials/Tales/Second/Page"), Is.Positive);
    }

    /// <summary>
    /// With apart.txt in the folder, its files are grouped by how their names begin: Attic_Before
    /// brings Attic_After, while Cellar_Before stays to be fetched.
    /// </summary>
    [Test]
    public void BesideAnApartFileOnlyWhatBeginsAlikeComesTogether()
    {
        const string Before = "Trials/Album/Attic_Before", After = "Trials/Album/Attic_After", Other = "Trials/Album/Cellar_Before";
        _content.Write("Remote/Trials/Album/apart.txt", "");
        foreach (var address in (string[])[Before, After, Other])
            _content.Write($"Remote/{address}.json", """{ "$type": "Notice" }""");
        _content.Pack();
        Restart();

        Assert.That(Addressables.Download([Before]).Status, Is.EqualTo(OperationStatus.Succeeded));
        Assert.That((SizeOf(Before), SizeOf(After)), Is.EqualTo((0, 0)));
        Assert.That(SizeOf(Other), Is.Positive);
    }

    /// <summary>
    /// The first five cases spoil the source for a good address; in the last two the source works
    /// and the entry itself is missing or damaged. The code is that of the server's refusal, and 0
    /// where there was none.
    /// </summary>
    [TestCase(SourceTrouble.Offline, TrialContent.Notice, DownloadFault.Unreachable, 0)]
    [TestCase(SourceTrouble.Missing, TrialContent.Notice, DownloadFault.Refused, 404)]
    [TestCase(SourceTrouble.Failing, TrialContent.Notice, DownloadFault.Refused, 500)]
    [TestCase(SourceTrouble.Damaged, TrialContent.Notice, DownloadFault.Damaged, 0)]
    [TestCase(SourceTrouble.DiskFull, TrialContent.Notice, DownloadFault.DiskFull, 0)]
    [TestCase(SourceTrouble.None, TrialContent.Missing, DownloadFault.Refused, 404)]
    [TestCase(SourceTrouble.None, TrialContent.Damaged, DownloadFault.Damaged, 0)]
    public void EveryTroubleIsTheCallersOwnErrorAndLeavesNothingBehind(SourceTrouble trouble, string address, DownloadFault fault, int code)
    {
        var source = NotedSource.Install(trouble);
        var size = SizeOf(address);

        var load = Addressables.Load<Notice>(address);
        _game.Step(2);

        Assert.That(load.Error, Is.TypeOf<DownloadException>());
        load.Release();
        // The error can still be read after the release.
        Assert.That(load.Error, Has.Property("Fault").EqualTo(fault).And.Property("ResponseCode").EqualTo(code));
        // An unchanged size shows that the failed try left nothing that counts as fetched.
        Assert.That(SizeOf(address), Is.EqualTo(size));
        source.Trouble = SourceTrouble.None;
        // Loads the notice, not the address of the case, because two of those addresses fail even
        // with a source that works.
        Assert.That(Addressables.Load<Notice>(TrialContent.Notice).Result, Is.Not.Null, "the next try can succeed");
    }

    /// <summary>
    /// Stops the game in the middle of a download and checks that the next one goes on from there.
    /// </summary>
    [Test]
    public void ADownloadThatWasCutOffIsContinuedAndNeverTakenForWhole()
    {
        NotedSource.Install(SourceTrouble.Slow);
        var size = SizeOf(TrialContent.Large);
        var download = Addressables.Download([TrialContent.Large]);
        _game.Step(60);
        var arrived = download.DownloadedBytes;
        // The range proves that the download is under way: something has arrived, but not all.
        Assert.That(arrived, Is.InRange(3000, 5000));
        Assert.That(download.Progress, Is.EqualTo(arrived / (float)size));
        Restart();

        // The part on disk does not lower the size, which stays that of the whole bundle until it
        // is complete.
        Assert.That(SizeOf(TrialContent.Large), Is.EqualTo(size));
        var source = NotedSource.Install();
        Assert.That(Addressables.Load<Notice>(TrialContent.Large).Result, Is.Not.Null);
        // One request, starting at the first byte that was missing: after 4000 bytes have arrived
        // it begins at 4000.
        Assert.That(source.Begins, Is.EqualTo([arrived]));
    }

    /// <summary>
    /// The kitchen needs the notice's bundle as well, so two downloads wait for the same bytes.
    /// Releasing the first cancels only its own handle, and the second still succeeds.
    /// </summary>
    [Test]
    public void AReleasedDownloadStopsUnlessSomebodyElseWaitsForIt()
    {
        var source = NotedSource.Install(SourceTrouble.Stalled);
        var first = Addressables.Download([TrialContent.Notice]);
        var second = Addressables.Download([TrialContent.Kitchen]);

        first.Release();
        Assert.That(first.Error, Is.TypeOf<OperationCanceledException>());
        source.Trouble = SourceTrouble.None;
        _game.Step(2);
        Assert.That(second.Status, Is.EqualTo(OperationStatus.Succeeded));

        source.Trouble = SourceTrouble.Stalled;
        // Here nobody else waits. Once the source works again, the bundle must still be missing
        // and no object may have appeared in the scene.
        var third = Addressables.Instantiate(TrialContent.Bare);
        third.Release();
        source.Trouble = SourceTrouble.None;
        _game.Step(2);
        Assert.That(SizeOf(TrialContent.Bare), Is.Positive);
        Assert.That(Scene.Active.Roots, Is.Empty);
        Assert.That(Addressables.Instantiate(TrialContent.Bare).Result, Is.Not.Null);
    }

    [Test]
    public void ADamagedCachedBundleIsNoticedAndFetchedAgain()
    {
        Addressables.Download([TrialContent.Notice]);
        var file = CachedFile("Shared");
        // The game is ended before the file is spoiled, so the damage meets a new game that has
        // not read the bundle yet.
        _game.Dispose();
        TrialContent.Spoil(file);
        _game = new(_content.Options());

        Assert.That(SizeOf(TrialContent.Notice), Is.Positive);
        // The damaged file is deleted as soon as it is noticed, before the new download.
        Assert.That(File.Exists(file), Is.False);
        Assert.That(Addressables.Load<Notice>(TrialContent.Notice).Result!.Text, Is.Not.Empty);
    }

    [Test]
    public void ACachedBundleThatAnotherProgramHoldsIsThereAgainWhenItLetsGo()
    {
        Addressables.Download([TrialContent.Notice]);
        // FileShare.None keeps the restarted game from opening the bundle as long as the stream
        // lives.
        using (new FileStream(CachedFile("Shared"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Restart();
            // A file that cannot be read is reported as an error. It is not taken for missing,
            // which would mean a needless download.
            Assert.That(Addressables.GetDownloadSize(TrialContent.Notice).Error, Is.InstanceOf<IOException>());
        }
        NotedSource.Install(SourceTrouble.Offline);
        // The same game asks again, with no restart, so the earlier failure must not have been
        // remembered. Being offline proves that the cached file itself is used.
        Assert.That(Addressables.Load<Notice>(TrialContent.Notice).Result, Is.Not.Null);
    }

    [Test]
    [Platform("Linux", Reason = "There the system has files that nobody can delete")]
    public void AnOldBundleThatCannotBeDeletedHidesNoContent()
    {
        _game.Dispose();
        Directory.CreateDirectory(_content.DataFolder);
        // The cache folder becomes a link to one of the system's own folders, whose files cannot
        // be deleted. The link can only be made while nothing else has that name.
        Directory.CreateSymbolicLink(Path.Combine(_content.DataFolder, "Bundles"), "/proc/self/fdinfo");
        _game = new(_content.Options());
        // Finding the kitchen shows that the catalogue is usable although the cleaning failed.
        Assert.That(Addressables.Locate(TrialContent.Kitchen).Result, Has.Count.EqualTo(1));
    }

    /// <summary>
    /// Two instances of one template end in different ways, one by ReleaseInstance and one with its
    /// scene. Only after both are gone does clearing the cache take effect.
    /// </summary>
    [Test]
    public void AnInstanceHoldsItsTemplateUntilAnythingDestroysIt()
    {
        var scene = Scene.Create("Room");
        var parent = new SceneObject("Parent");
        parent.Transform.Position = new(5, 0, 0);
        var placed = Addressables.Instantiate(TrialContent.Kitchen, new(1, 2, 3), Quaternion.Identity, parent).Result!;
        var other = Addressables.Instantiate(TrialContent.Kitchen).Result!;
        other.MoveTo(scene);
        // The position is meant in the world: taken as relative to the parent at x = 5, it would
        // give x = 6.
        Assert.That(placed.Transform.Position, Is.EqualTo(new Vector3(1, 2, 3)));

        void Clear() => Addressables.ClearCache([Find(TrialContent.Kitchen)]);

        // Only what Instantiate returned can be released this way. A plain object and a copy of an
        // instance are both turned down with false.
        Assert.That(Addressables.ReleaseInstance(parent), Is.False);
        Assert.That(Addressables.ReleaseInstance(placed.Copy()), Is.False);
        Assert.That(Addressables.ReleaseInstance(placed), Is.True);
        Assert.That(placed == null);
        Clear();
        Assert.That(SizeOf(TrialContent.Kitchen), Is.Zero, "the other one still needs it");
        // Unloading the scene destroys the other instance, which gives up its claim without any
        // call to ReleaseInstance.
        scene.Unload();
        Clear();
        Assert.That(SizeOf(TrialContent.Kitchen), Is.Positive);
        Assert.That(SizeOf(TrialContent.Notice), Is.Zero, "what it needed may serve others");
        Assert.That(_game.Errors, Is.Empty);
    }

    [Test]
    public void AnInstanceThatEndsWhileItWakesHoldsNothing()
    {
        const string address = "Trials/Shy/Shy";
        _content.Write($"Remote/{address}.template.json", """{ "components": [{ "type": "Shy" }] }""");
        _content.Pack();
        Restart();

        Assert.That(Addressables.Instantiate(address).Result == null);
        // The cache can be cleared only if no claim is left, so the positive size below shows that
        // the instance gave up its own.
        Addressables.ClearCache([Find(address)]);
        Assert.That(SizeOf(address), Is.Positive);
    }

    /// <summary>
    /// Each load has its own claim on the shared object. Releasing the first handle twice counts
    /// once and does not use up the claim of the second.
    /// </summary>
    [Test]
    public void AReleaseGivesUpOneClaimAndBlanksNothing()
    {
        var first = Addressables.Load<Notice>(TrialContent.Notice);
        var second = Addressables.Load<Notice>(TrialContent.Notice);
        var notice = first.Result!;

        first.Release();
        first.Release();
        Assert.That(Addressables.Load<Notice>(TrialContent.Notice).Result, Is.SameAs(notice));
        second.Release();
        Assert.That(notice == null, Is.False);
        Assert.That(first.Result, Is.SameAs(notice), "a released handle still tells how it ended");
    }

    [Test]
    public void PicturesThatNobodyShowsAnyMoreLeaveTheMemory()
    {
        // The sprite is loaded in a method of its own that must not be inlined. Otherwise a local
        // of this test could keep it alive through the collection.
        var (sprite, page) = ShowAndRelease();
        _game.Step(3);
        GC.Collect();
        Assert.That((sprite.IsAlive, page.IsAlive), Is.EqualTo((false, false)));

        [MethodImpl(MethodImplOptions.NoInlining)]
        static (WeakReference, WeakReference) ShowAndRelease()
        {
            var load = Addressables.Load<Sprite>("Trials/Rooms/Stove");
            var shown = load.Result!;
            load.Release();
            return (new(shown), new(shown.Texture));
        }
    }

    [Test]
    public void APictureThatIsStillShownHoldsNothingElseOfItsBundle()
    {
        // The sprite and the kitchen are both released, but only the sprite is returned as a
        // strong reference.
        var (kept, other) = KeepOne();
        _game.Step(3);
        GC.Collect();
        Assert.That(other.IsAlive, Is.False);
        // Keeps the sprite alive past the check. Without it the runtime could drop it earlier, and
        // the test would no longer show that a kept picture lets the kitchen go.
        GC.KeepAlive(kept);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static (Sprite, WeakReference) KeepOne()
        {
            var load = Addressables.Load<Sprite>("Trials/Rooms/Stove");
            var beside = Addressables.Load<SceneObject>("Trials/Rooms/Kitchen");
            var (kept, other) = (load.Result!, new WeakReference(beside.Result));
            load.Release();
            beside.Release();
            return (kept, other);
        }
    }

    /// <summary>
    /// Each name would lead out of the cache folder: two climb with dots, and the third names a
    /// drive on Windows.
    /// </summary>
    [TestCase("../../evil.bundle")]
    [TestCase("..")]
    [TestCase("C:evil")]
    public void ACatalogueThatLeadsOutOfTheCacheIsRefused(string name)
    {
        var file = Path.Combine(_content.RemoteFolder, "catalogue.json");
        var bundle = Path.GetFileName(Directory.GetFiles(_content.RemoteFolder, "Trials-Shared.*").Single());
        // Puts the name in place of a real bundle's in an otherwise good catalogue. The restart
        // makes the game read it.
        File.WriteAllText(file, File.ReadAllText(file).Replace(bundle, name));
        Restart();

        Assert.That(Addressables.Initialize().Error, Is.TypeOf<InvalidDataException>());
        // The catalogue is refused as a whole, so no entry can be found.
        Assert.That(Addressables.Locate(TrialContent.Notice).Result, Is.Empty);
    }

    /// <summary>
    /// Leaves a part of the large bundle on disk, then goes on with a real server. If that can only
    /// send from the start, the part must not end up doubled in the result.
    /// </summary>
    [TestCase(true)]
    [TestCase(false)]
    public void AServerGivesTheSameContentWhetherItCanContinueOrNot(bool continues)
    {
        NotedSource.Install(SourceTrouble.Slow);
        Addressables.Download([TrialContent.Large]);
        _game.Step(60);
        using var server = new TrialServer(_content.RemoteFolder, continues);
        // The new game reads the server's address from this file, so it is written before the
        // restart.
        _content.Write("Resources/ContentSettings.json", $$"""{ "_webAddress": "{{server.Address}}" }""");
        Restart();

        Assert.That(Addressables.CheckForCatalogUpdates().Result, Is.Empty);
        Assert.That(Addressables.Load<Notice>(TrialContent.Large).Result, Is.Not.Null);
        Assert.That(Addressables.Load<Notice>(TrialContent.Missing).Error, Has.Property("ResponseCode").EqualTo(404));
        // Ends the server early to make it unreachable. The notice has not been fetched yet, so
        // its load has to ask the server.
        server.Dispose();
        Assert.That(Addressables.Load<Notice>(TrialContent.Notice).Error, Has.Property("Fault").EqualTo(DownloadFault.Unreachable));
    }

    /// <summary>
    /// Content is packed anew while the game runs. The location object stays the same and leads to
    /// the new text, while the handle loaded before keeps the old one.
    /// </summary>
    [Test]
    public void AnUpdatedCatalogueLeadsTheSameLocationsToNewContent()
    {
        var location = Find(TrialContent.Notice);
        var old = Addressables.Load<Notice>(location);
        _content.Write($"Remote/{TrialContent.Notice}.json", """{ "_text": "News" }""");
        _content.Pack();

        Assert.That(Addressables.CheckForCatalogUpdates().Result, Is.EqualTo(["catalogue.json"]));
        Assert.That(Addressables.UpdateCatalogs(["catalogue.json"]).Result, Has.Count.EqualTo(1));

        Assert.That(Find(TrialContent.Notice), Is.SameAs(location));
        // The kitchen was not packed with a change of its own, yet it gets the new notice that it
        // refers to.
        Assert.That(Addressables.Load<Lamp>(TrialContent.Kitchen).Result!.Notice!.Text, Is.EqualTo("News"));
        Assert.That(old.Result!.Text, Is.EqualTo("Fetched from far away"));
        Assert.That(Addressables.CheckForCatalogUpdates().Result, Is.Empty);
    }
}
