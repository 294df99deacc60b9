/*
 * Checks how a singleton component finds or creates its one instance: a single placed one is
 * adopted and ends with its scene, otherwise a new one outlives it.
 */
namespace Lumora.Tests;

public class SingletonComponentTests : GameTest
{
    private sealed class Meter : SingletonComponent<Meter>;

    [TestCase(0, false)]
    [TestCase(1, true)]
    [TestCase(2, false)]
    public void OnlyTheOneInASceneIsAdoptedAndEndsWithIt(int placed, bool endsWithScene)
    {
        var room = Scene.Create("Room");
        for (var i = 0; i < placed; i++)
            new SceneObject("Placed").Add<Meter>().Object.MoveTo(room);

        var meter = Meter.Instance!;
        Assert.That(meter.Name, Is.EqualTo("[SingletonComponent] Meter"));
        Assert.That(Scene.FindAll<Meter>(), Is.EqualTo([meter]));
        // Whole-number division gives one error for two placed components and none for zero or
        // one.
        Assert.That(Run.Errors.Count(), Is.EqualTo(placed / 2));
        room.Unload();
        Assert.That(meter == null, Is.EqualTo(endsWithScene));

        Run.Dispose();
        Assert.That(Meter.Instance is null);
    }
}
