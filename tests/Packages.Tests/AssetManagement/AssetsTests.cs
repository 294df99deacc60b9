/*
 * Tests the Assets facade from loading and placing to unloading, together with the references,
 * keys and locations that lead to content. Tests set Source.Trouble to make the connection slow,
 * stalled or failing, then use Game.Play to step frames until the tasks end. Whether content is
 * still held is seen by clearing the cache and asking IsDownloaded, since content in use survives
 * the clearing. Results read without stepping a frame show which calls finish at once.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.AssetManagement;

namespace Velmoran.Tests;

public class AssetsTests : ContentTests
{
    [Test]
    public void AFurtherLoadGivesTheSameAssetAtOnceAndOneUnloadGivesItBack()
    {
        Notice? first = null;
        Game.Play(async () => first = await Assets.LoadAsync<Notice>(TrialContent.Notice));
        var progress = new AssetManagement.Progress<float>();

        // No frame is stepped before the check, so a loaded asset has to come back in a completed
        // task, with the progress already at 1.
        var again = Assets.LoadAsync<Notice>(new AssetReference(TrialContent.Notice), progress);
        Assert.That(again.IsCompletedSuccessfully);
        Assert.That((again.Result, progress.Value), Is.EqualTo((first, 1)));

        Assets.Unload(first);
        // Two loads were made, yet the first Unload gave the asset back; this second one has to
        // pass without an error.
        Assets.Unload(first);
        Assert.That(first == null, Is.False, "who still shows it can go on");
        var anew = Assets.LoadAsync<Notice>(TrialContent.Notice);
        Assert.That(anew.IsCompletedSuccessfully);
        // A different object shows that the unloaded one was really let go and not handed out
        // again.
        Assert.That(anew.Result, Is.Not.SameAs(first));
        Assets.Unload(TrialContent.Notice);
        Assert.That(Assets.AsyncOperationHandles.Contains(ResourceLocations.Get(TrialContent.Notice)!), Is.False);
        Assert.That(Game.Errors, Is.Empty);
    }

    [Test]
    public void AnUnloadDuringTheLoadDoesNothing()
    {
        // A stalled source keeps the load unfinished, so that the Unload falls in the middle of
        // it.
        Source.Trouble = SourceTrouble.Stalled;
        var load = Assets.LoadAsync<Notice>(TrialContent.Notice);
        Assets.Unload(TrialContent.Notice);
        Source.Trouble = SourceTrouble.None;

        Game.Play(() => load);
        Assert.That(Assets.LoadAsync<Notice>(TrialContent.Notice).Result, Is.SameAs(load.Result));
    }

    [Test]
    public void HoweverManyAskWhileItIsOnItsWayOneUnloadGivesItBack()
    {
        Source.Trouble = SourceTrouble.Slow;
        // The three loads start before one can finish, so they have to join a single operation and
        // end with the same object.
        var loads = new[] { TrialContent.Notice, TrialContent.Notice, TrialContent.Notice }.Select(key => Assets.LoadAsync<Notice>(key)).ToArray();
        Game.Play(() => Task.WhenAll(loads));
        Assert.That(loads.Select(l => l.Result).Distinct().Single(), Is.Not.Null);
        Assert.That(Game.Log.Where(e => e.Level == LogLevel.Warning), Is.Empty);

        Assets.Unload(loads[0].Result);
        // This removes only what nobody holds. If the loads had been counted one by one, two would
        // remain after a single Unload and the content would stay.
        Manager.ClearCache(TrialContent.Notice);
        Assert.That(Manager.IsDownloaded(TrialContent.Notice).Result, Is.False, "nobody holds it any more");
    }

    [Test]
    public void AKeyThatLeadsNowhereGivesNothingToLoadAndAnErrorToPlace()
    {
        Assert.That(Assets.LoadAsync<Notice>("Nowhere").Result, Is.Null);
        Assert.That(Failure(Assets.InstantiateAsync("Nowhere")), Is.TypeOf<InvalidKeyException>().With.Message.Contains("Nowhere"));
        Assets.Unload("Nowhere");
        // Single also proves that the calls above leave one error between them, although the same
        // key failed in several.
        Assert.That(Game.Errors.Single(), Does.StartWith("Wasn't able to find ResourceLocation for Nowhere"));
        Assert.That(() => Assets.Unload(new AssetReference(TrialContent.Notice)), Throws.TypeOf<NotImplementedException>());
    }

    [Test]
    public void SeveralAreLoadedInTurnAndTheResolverDecidesAfterAFailure()
    {
        Source.Trouble = SourceTrouble.Failing;
        var shown = new AssetManagement.Progress<float>();
        var resolver = new Answers(LoadingErrorResolve.Retry, LoadingErrorResolve.Retry, LoadingErrorResolve.Cancel);
        string[] keys = [TrialContent.Stool, TrialContent.Notice, TrialContent.Kitchen];

        Assert.That(Failure(Assets.LoadAsync<EngineObject>(keys, shown, resolver)), Is.InstanceOf<OperationCanceledException>());
        // Stool needs no fetch, so one of three keys is done and the progress stands at 1/3.
        // Notice then fails once per question, and the third answer, Cancel, ends the whole load
        // before Kitchen is tried.
        Assert.That((resolver.Asked, Source.Attempts, shown.Value), Is.EqualTo((3, new[] { "Shared", "Shared", "Shared" }, 1 / 3f)));
        // With no resolver to ask, the download error itself reaches the caller.
        Assert.That(Failure(Assets.LoadAsync<EngineObject>(keys, null)), Is.TypeOf<DownloadException>());

        Source.Trouble = SourceTrouble.None;
        var load = Assets.LoadAsync<EngineObject>(keys, shown, resolver);
        Game.Play(() => load);
        Assert.That(load.Result.Select(a => a!.Name), Is.EqualTo(["Stool", "Notice", "Kitchen"]));
        // The total is put together from thirds, so it may miss 1 by a rounding error.
        Assert.That(shown.Value, Is.EqualTo(1).Within(1e-6));
    }

    [Test]
    public void AnInstanceStandsWhereItWasAskedToAndGoesWithItsScene()
    {
        var scene = Scene.Create("Room");
        var parent = new SceneObject("Parent");
        parent.MoveTo(scene);
        (parent.Transform.Position, parent.Transform.LocalScale) = (new(5, 5, 0), new(2, 2, 2));
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1);
        Lamp? lamp = null;
        Game.Play(async () => lamp = await Assets.InstantiateAsync<Lamp>(TrialContent.Kitchen, new Vector3(1, 2, 3), turn, parent.Transform));

        Assert.That(lamp!.Transform.Parent, Is.SameAs(parent.Transform));
        Assert.That(Vector3.Distance(lamp.Transform.Position, new(1, 2, 3)), Is.LessThan(1e-5));
        // A quaternion and its negative are the same turn, so the dot product may be 1 or -1.
        Assert.That(Math.Abs(Quaternion.Dot(lamp.Transform.Rotation, turn)), Is.EqualTo(1).Within(1e-5));

        Manager.ClearCache(TrialContent.Kitchen);
        Assert.That(Manager.IsDownloaded(TrialContent.Kitchen).Result, "what is in use stays");
        // Nothing releases the lamp by hand; the end of its scene has to let go of the content, so
        // that the next clearing can remove it.
        scene.Unload();
        Manager.ClearCache(TrialContent.Kitchen);
        Assert.That(Manager.IsDownloaded(TrialContent.Kitchen).Result, Is.False);
        Assert.That(Manager.IsDownloaded(TrialContent.Stool).Result);
        Assert.That(Game.Errors, Is.Empty);
    }

    [Test]
    public void ATemplateWithoutTheComponentStillGivesAnObject()
    {
        var lamp = Assets.InstantiateAsync<Lamp>(TrialContent.Bare);
        Game.Play(() => lamp);
        // A null result does not mean that nothing was placed: the object without the component
        // stays in the scene, and the caller gets no reference to it.
        Assert.That(lamp.Result, Is.Null);
        Assert.That(Scene.Active.Roots.Single().Name, Is.EqualTo("Bare(Clone)"));
    }

    [Test]
    public void CancellingInTheFrameInWhichTheInstanceAppearsStillRemovesIt()
    {
        using var cancel = new CancellationTokenSource();
        // The callback cancels from inside a progress report, while the call is still running. An
        // instance that has been made by then must not be left in the scene.
        var progress = new AssetManagement.Progress<float>(v => cancel.Cancel());

        Assert.That(Failure(Assets.InstantiateAsync(TrialContent.Stool, progress, cancel.Token)), Is.InstanceOf<OperationCanceledException>());
        Assert.That(Scene.Active.Roots, Is.Empty);
    }

    [Test]
    public void AComponentReferenceGivesTheComponent()
    {
        var reference = new ComponentReference<Lamp>(TrialContent.Kitchen);
        var placed = reference.InstantiateAsync(new Vector3(1, 0, 0), Quaternion.Identity);
        Assert.That(placed.Result!.Transform.Position.X, Is.EqualTo(1));
        // Loading gives the template itself, whereas InstantiateAsync above gives a placed copy.
        Assert.That(reference.LoadAssetAsync().Result!.Object.IsTemplate);
        // A missing component still counts as Succeeded, so callers have to check Result and not
        // only Status.
        Assert.That(new ComponentReference<Lamp>(TrialContent.Bare).LoadAssetAsync(), Has.Property("Result").Null.And.Property("Status").EqualTo(OperationStatus.Succeeded));

        reference.ReleaseInstance(placed);
        Assert.That(Scene.Active.Roots, Is.Empty);
    }

    /// <summary>
    /// Its private fields are filled from the JSON by name, and All lets the test read them.
    /// </summary>
    public sealed class RoomSettings : SettingsAsset
    {
        [Stored] private AssetReference _cover = new();
        [Stored] private ComponentReference<Lamp> _view = new();
        [Stored] private List<AssetLabelReference> _labels = [];
        public (AssetReference Cover, ComponentReference<Lamp> View, List<AssetLabelReference> Labels) All => (_cover, _view, _labels);
    }

    [Test]
    public void FilesWriteReferencesAsAddresses()
    {
        Content.Write("Resources/RoomSettings.json", $$"""{ "_view": "{{TrialContent.Kitchen}}", "_labels": ["Trials", "Preview"] }""");
        var room = Resources.Load<RoomSettings>("RoomSettings")!.All;

        // The file leaves out _cover, so the field keeps the reference made by its initializer,
        // which leads nowhere.
        Assert.That(room.Cover.IsValid, Is.False);
        // A typed reference equals a plain one with the same address.
        Assert.That(room.View, Is.EqualTo(new AssetReference(TrialContent.Kitchen)));
        Assert.That(room.Labels.Select(l => l.Label), Is.EqualTo(["Trials", "Preview"]));
        Assert.That(Assets.InstantiateAsync<Lamp>(room.View).Result, Is.Not.Null);
    }

    [Test]
    public void ThePageToTryContentByHandWorks()
    {
        var page = new SceneObject("Content").Add<ContentPage>();
        var player = new Player();
        Game.Play(async () =>
        {
            await player.Tap(page.PlaceOf("Place"));
            await player.Tap(page.PlaceOf("Source"));
            for (var i = 0; i < 3; i++)
                await player.Tap(page.PlaceOf("Address"));
            await player.Tap(page.PlaceOf("Download in"));
            await Wait.RealSeconds(2, Engine.Game.Running);
        });
        // Told has the newest line first, so this reads backwards: ready, placed, then the
        // download that came in the background.
        Assert.That(page.Told, Is.EqualTo(["Came in the background: Trials/Bare/Bare", "Placed Kitchen(Clone) (SceneObject)", "Ready "]));

        Game.Play(async () =>
        {
            // A widget is taken, given back and taken again, so the last line must show the
            // history of one reused widget.
            foreach (var line in (string[])["Run a download", "Run a load", "Show the icon", "Take a widget that is kept", "Give", "Take a widget that is kept"])
            {
                await player.Tap(page.PlaceOf(line));
                await Wait.RealSeconds(1, Engine.Game.Running);
            }
        });
        Assert.That(page.Told.Take(5).Reverse(), Is.EqualTo(["The job is Completed", "The job gave Bare (SceneObject)", "Icon Star (Sprite)",
            "Took Badge [Recyclable]: made, taken", "Took Badge [Recyclable]: made, taken, back, taken"]));
    }

    [Test]
    public void KeysLeadToLocations()
    {
        Assert.That(AssetKey.From("").IsValid, Is.False);
        Assert.That(default(AssetKey).GetResourceLocation().Result, Is.Null);
        AssetKey[] keys = [TrialContent.Notice, new AssetReference(TrialContent.Notice), "", "Nowhere"];
        var notice = ResourceLocations.Get(TrialContent.Notice);
        // Four keys give three entries: the two ways to name Notice are not merged, and just one
        // of the other two leaves a null.
        Assert.That(keys.GetResourceLocations().Result, Is.EquivalentTo([notice, notice, null]));
        Assert.That(ResourceLocationManager.GetResourceLocation(TrialContent.Notice), Is.SameAs(notice));
        Assert.That(ResourceLocations.GetAsync(["Trials", "Preview"]).Result.Single().PrimaryKey, Is.EqualTo(TrialContent.Kitchen));
    }

    [Test]
    public void OfSeveralAssetsAtOneAddressTheTemplateIsFoundOrTheLast()
    {
        Content.Write("Remote/Trials/Pair/Chair.template.json", "{}");
        Content.Write("Remote/Trials/Pair/Chair.json", """{ "$type": "Notice" }""");
        Content.Pack();
        // Remote content has to be packed and the game started anew before the added files are
        // found; the settings file under Resources above needed neither.
        Restart();

        // Both ways of looking up must choose the template, although a Notice shares its address.
        Assert.That(ResourceLocationManager.GetResourceLocation("Trials/Pair/Chair")!.ResourceType, Is.EqualTo(typeof(SceneObject)));
        Assert.That(ResourceLocations.GetAsync("Trials/Pair/Chair").Result!.ResourceType, Is.EqualTo(typeof(SceneObject)));
    }
}
