/*
 * Checks how objects in the Hall are removed, installed and changed, in the middle of their
 * animations as well as at the end. Each test gets its own copy of the Hall, in which Thing finds
 * objects by name and Furniture finds pieces by the name of their parent. An animation is carried
 * by a RoomObjectAnimator that exists while it plays, so the tests count these to see that nothing
 * is left over. No test may log an error.
 */
using System.Runtime.CompilerServices;
using Lumora.Data;
using Lumora.House;

namespace Lumora.Tests;

public class RoomObjectTests : GameTest
{
    private RoomView _hall = null!;

    private static int Carriers => Scene.FindAll<RoomObjectAnimator>().Count;

    [SetUp]
    public void ShowTheHall() => _hall = Resources.Load<SceneObject>("Rooms/Hall/View")!.Copy().Get<RoomView>()!;

    [TearDown]
    public void ReadTheLog() => Assert.That(Run.Errors, Is.Empty);

    private RoomObject Thing(string name) => _hall.AllBelow<RoomObject>().Single(thing => thing.Name == name);
    private SelectableRoomObject Furniture(string task) => _hall.SelectableRoomObjects.Single(piece => piece.Object.Parent!.Name == task);

    [TestCase("HeapOfPost", true, 1)]
    [TestCase("DullFloor1", false, 0)]
    public void RubbishIsCarriedOffOnceAndAFloorOnlyFades(string name, bool moves, int puffs) => Run.Play(async () =>
    {
        var thing = Thing(name);
        // The local pose is kept to compare the end, the world pose to detect movement on the way.
        var (home, world) = (thing.Transform.GetLocalTransformData(), thing.Transform.World);
        var removal = thing.RemoveAsync();
        await Wait.Seconds(0.3, Game.Running);
        // A second removal during the first returns at once and starts nothing, as the number of
        // puffs confirms.
        Assert.That(thing.RemoveAsync().IsCompleted);
        Assert.That(thing.Transform.World != world, Is.EqualTo(moves));
        Assert.That(thing.Get<SpriteRenderer>()!.Color.A, Is.InRange(0.1, 0.9));
        Assert.That(Scene.FindAll<VFXComponent>(), Has.Count.EqualTo(puffs));

        await removal;
        // The object ends hidden but back in its own place, so it can be shown again later.
        Assert.That((thing.Object.ActiveSelf, thing.Transform.GetLocalTransformData(), Carriers), Is.EqualTo((false, home, 0)));
        // The puffs may outlast the removal, but not by more than 2.5 seconds.
        await Wait.Seconds(2.5, Game.Running);
        Assert.That(Scene.FindAll<VFXComponent>(), Is.Empty);
    });

    [Test]
    public void ANewerPlayCutsInAndBothEndWithThePieceInItsPlace() => Run.Play(async () =>
    {
        var curtains = Furniture("Task-5-4");
        var (home, rags) = (curtains.Transform.GetLocalTransformData(), curtains.Object.Parent!.Find("Goes")!);
        curtains.SetSkin(0);
        var install = curtains.InstallAsync();
        await Wait.Seconds(0.15, Game.Running);
        Assert.That(rags.Active && rags.Transform.Opacity is > 0 and < 1, "the old look fades meanwhile");

        curtains.SetSkin(2);
        var change = curtains.ChangeAsync();
        await install;
        // The newer play ends the older one's task and its fading of the rags, and the two never
        // leave more than one carrier here.
        Assert.That((change.IsCompleted, Carriers, rags.Active), Is.EqualTo((false, 1, false)));
        await change;
        Assert.That((curtains.Transform.GetLocalTransformData(), Carriers), Is.EqualTo((home, 0)));
        // The interrupted skin must not keep a half-faded colour, so opacity is checked on the
        // hidden skins too.
        Assert.That(curtains.SkinObjects.Select(skin => (skin.SceneObject.Active, skin.SpriteRenderer!.Color.A)), Is.EqualTo([(false, 1f), (false, 1f), (true, 1f)]));

        // There are skins 0 to 2, so 3 brings back the old look, at full opacity although its fade
        // was cut short.
        curtains.SetSkin(3);
        Assert.That((rags.Active, rags.Transform.Opacity), Is.EqualTo((true, 1f)));
    });

    [Test]
    public void ARoomThatGoesTakesItsMovingObjectsAlong() => Run.Play(async () =>
    {
        var cat = Thing("Cat");
        var install = cat.InstallAsync();
        await Wait.Seconds(0.1, Game.Running);
        _hall.Object.Destroy();
        // The task must end even though its object was destroyed halfway; otherwise whoever awaits
        // it would hang.
        await install;
        // The variable still holds the object; a destroyed one compares equal to null.
        Assert.That(cat == null);
        Assert.That(Carriers, Is.Zero);

        ShowTheHall();
        await Thing("Cat").InstallAsync();
    });

    [Test]
    public void ARoomThatIsGoneLeavesTheMemory()
    {
        var hall = ShowChanges();
        Run.Step(3);
        GC.Collect();
        Assert.That(hall.IsAlive, Is.False);
    }

    [TestCase("[]")]
    [TestCase("""["Cartwheel"]""")]
    public void WithoutAClipTheObjectGoesAllTheSame(string clips) => Run.Play(async () =>
    {
        // Leaves the rig with no clip or with an unknown name. The removal must still finish and
        // hide the object.
        Json.Overwrite(Resources.Load<RoomObjectAnimator>("House/Rigs/RoomObjectAnimator")!, $$"""{ "_removeLightAnimations": {{clips}} }""");
        await Thing("Bucket").RemoveAsync();
        Assert.That(Thing("Bucket").Object.ActiveSelf, Is.False);
    });

    [Test]
    public void InTheFlowsWithMissionsARemovalWaitsForItsScrubbing() => Run.Play(async () =>
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        // Not awaited yet, because the scrubbing exists only while the removal waits for it.
        var removal = Thing("Bucket").RemoveAsync();
        Assert.That(Scene.FindFirst<RoomCleaningAnimation>()!.Object.Layer, Is.EqualTo(LayerHelper.Interactive));
        await removal;
        Assert.That(Scene.FindAll<RoomCleaningAnimation>(), Is.Empty);
    });

    /// <summary>
    /// Kept out of line so that no reference to the Hall stays in the test's frame. The field is
    /// cleared too, since this fixture would otherwise keep the view alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference ShowChanges()
    {
        Run.Play(() => Thing("Cat").InstallAsync());
        Run.Play(() => FurnitureChangeAnimation.Change(Thing("Cat").Object, FurnitureAnimationType.Soft));
        var hall = new WeakReference(_hall);
        _hall.Object.Destroy();
        _hall = null!;
        return hall;
    }

    /// <summary>
    /// The count does not simply grow with the area: it rises up to 50 at 150 and is down to 20 at
    /// 250.
    /// </summary>
    [TestCase(4, 5)]
    [TestCase(100, 45)]
    [TestCase(150, 50)]
    [TestCase(250, 20)]
    public void TheLargestThingsRaiseLessDust(float area, int particles) => Assert.That(RoomDust.ParticleCount(area), Is.EqualTo(particles));
}
