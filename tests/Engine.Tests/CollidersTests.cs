/*
 * Checks the queries that find box colliders at a point or along a ray. Box builds an object with
 * a collider, and At runs a point query into the shared buffer _hits and joins the found names,
 * nearest first, so that a test can compare order and content as one string. The tests cover
 * order, a full buffer, changes followed by a query without a frame between them, turned and
 * scaled boxes, layer masks, and the cost among many colliders.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class CollidersTests
{
    /// <summary>
    /// Shared by the queries of a test: each one writes over it from the start, and entries past
    /// the returned count may be left from an earlier query.
    /// </summary>
    private readonly BoxCollider2D[] _hits = new BoxCollider2D[10];
    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End() => _game.Dispose();

    [Test]
    public void TheNearestComesFirstThenTheLaterInTheTree()
    {
        var panel = Box("Panel", new(0, 0, 2));
        Box("Button", new(0, 0, 2), parent: panel);
        Box("Late", new(0, 0, 2.00001f));
        Box("Near", new(0, 0, 1.9999f));
        Box("Far", new(0, 0, 3));
        // Puts Panel behind Late among the roots. Late is only 0.00001 deeper, which counts as
        // equal depth, so the tree decides and the later object comes first. Near is 0.0001
        // closer, which is enough to count.
        panel.SiblingIndex = 1;

        Assert.That(At(0, 0), Is.EqualTo("Near Button Panel Late Far"));
    }

    [Test]
    public void AFullBufferKeepsTheNearest()
    {
        // 7 and 30 share no factor, so i * 7 % 30 gives each depth from 0 to 29 once, out of
        // order. A query that just kept the first ten it met would fail.
        for (var i = 0; i < 30; i++)
            Box($"{i}", new(0, 0, i * 7 % 30));

        Assert.That(At(0, 0).Split(' ').Length, Is.EqualTo(10));
        Assert.That(_hits.Select(h => h.Transform.Position.Z), Is.EqualTo(Enumerable.Range(0, 10)));
    }

    [Test]
    public void AQueryFollowsInTheCallThatChangedSomething()
    {
        var parent = new SceneObject("Parent");
        var box = Box("Box", default, parent: parent);
        Assert.That(At(0.4f, 0), Is.EqualTo("Box"));

        // Only the parent changes, yet the child must be found at its new place in the same call,
        // without a step of the game.
        parent.Transform.LocalPosition = new(100, 0, 0);
        Assert.That((At(0, 0), At(100.4f, 0)), Is.EqualTo(("", "Box")));
        parent.Transform.LocalScale = new(40, 1, 1);
        // The scale of 40 stretches the unit box to run from 80 to 120, so 81 is inside.
        Assert.That(At(81, 0), Is.EqualTo("Box"));
        // Without keepWorld the local position of zero now counts from the world's origin, and the
        // parent's scale is gone.
        box.SetParent(null, keepWorld: false);
        Assert.That(At(0, 0), Is.EqualTo("Box"));
        box.Get<BoxCollider2D>()!.Offset = new(5, 0);
        Assert.That((At(0, 0), At(5, 0)), Is.EqualTo(("", "Box")));

        box.SetActive(false);
        Assert.That(At(5, 0), Is.Empty);
        // Moved while inactive, so the new place must be taken up on activation.
        box.Transform.LocalPosition = new(0, 3, 0);
        box.SetActive(true);
        Assert.That(At(5, 3), Is.EqualTo("Box"));
        box.Get<BoxCollider2D>()!.Enabled = false;
        Assert.That(At(5, 3), Is.Empty);
    }

    /// <summary>
    /// The box is 4 by 2, reaching 2 sideways and 1 upwards. At 45 degrees the point (1.3, 1.3)
    /// lies 1.84 along the long side and is inside, while (1.3, -1.3) lies 1.84 along the short one
    /// and is outside. A mirrored box is still hit, and one squeezed to zero width is not.
    /// </summary>
    [TestCase(0, 1, 1, 1.9f, 0.9f, true)]
    [TestCase(0, 1, 1, 0.9f, 1.9f, false)]
    [TestCase(90, 1, 1, 0.9f, 1.9f, true)]
    [TestCase(90, 1, 1, 1.9f, 0.9f, false)]
    [TestCase(45, 1, 1, 1.3f, 1.3f, true)]
    [TestCase(45, 1, 1, 1.9f, 0.6f, true)]
    [TestCase(45, 1, 1, 1.3f, -1.3f, false)]
    [TestCase(0, -1, 2, -1.9f, 1.9f, true)]
    [TestCase(0, 0, 1, 0, 0, false)]
    public void TheBoxTurnsAndStretchesWithItsObject(float angle, float scaleX, float scaleY, float x, float y, bool isHit)
    {
        var box = Box("Box", default, new(4, 2));
        box.Transform.LocalAngles = new(0, 0, angle);
        box.Transform.LocalScale = new(scaleX, scaleY, 1);

        Assert.That(At(x, y), Is.EqualTo(isHit ? "Box" : ""));
        // A ray straight through the point must agree with the point query.
        Assert.That(Colliders.Along(new(new(x, y, -5), Vector3.UnitZ), -1), Has.Count.EqualTo(isHit ? 1 : 0));
    }

    [Test]
    public void OnlyLayersOfTheMaskAreHit()
    {
        Box("Page", default).SetLayer(9, true);
        var popup = Box("Popup", default);
        popup.Layer = 31;

        // Layer 31 uses the sign bit of the mask, so this also covers a negative mask that is not
        // -1.
        Assert.That((At(0, 0, 1 << 9), At(0, 0, 1 << 31), At(0, 0, 1)), Is.EqualTo(("Page", "Popup", "")));
        popup.Layer = 9;
        Assert.That(At(0, 0, 1 << 9), Is.EqualTo("Popup Page"));
    }

    [Test]
    public void ARayMeetsWhatItCrossesFromNearToFar()
    {
        Box("Far", new(0, 0, 8));
        Box("Aside", new(3, 0, 4));
        Box("Near", new(2, 0, 2));
        Box("Behind", new(-1, 0, -1));

        // The ray moves 0.25 to the left for each unit of depth: it is at x = 1 when it passes
        // Aside, which begins at 2.5, and at x = 0 when it reaches Far.
        var hits = Colliders.Along(new(new(2, 0, 0), Vector3.Normalize(new(-0.25f, 0, 1))), -1);
        Assert.That(hits.Select(h => h.Collider.Name), Is.EqualTo(["Near", "Far"]));
        Assert.That(hits[1].Point.X, Is.EqualTo(0).Within(1e-5));
        // From (2, 0, 0) to (0, 0, 8) is the root of 4 + 64.
        Assert.That(hits[1].Distance, Is.EqualTo(MathF.Sqrt(68)).Within(1e-4));
    }

    [Test]
    public void ThousandsElsewhereNeitherSlowAQueryNorAllocate()
    {
        // So large that it covers the rows too, and it is found by each query at the origin.
        Box("Blocker", new(0, 0, 5), new(1000, 1000));
        Box("Here", default);
        var list = new SceneObject("List");
        // The rows begin at y = 2, so none reaches the origin and only Blocker and Here are found
        // there.
        for (var i = 0; i < 20_000; i++)
            Box("Row", new(i % 100 * 2, 2 + i / 100 * 2, 0), parent: list);
        // A first query outside the measurement takes on any work that is done only once.
        At(0, 0);

        // The time is compared with that of a look at all colliders, so that a slow machine changes nothing.
        var all = Scene.FindAll<BoxCollider2D>();
        var (found, plain) = (0, 0);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var began = System.Diagnostics.Stopwatch.GetTimestamp();
        for (var i = 0; i < 100; i++)
            found += Colliders.At(new(0, 0), -1, _hits);
        var near = System.Diagnostics.Stopwatch.GetElapsedTime(began);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        began = System.Diagnostics.Stopwatch.GetTimestamp();
        for (var i = 0; i < 100; i++)
            foreach (var collider in all)
                plain += collider.Contains(default) ? 1 : 0;
        var everything = System.Diagnostics.Stopwatch.GetElapsedTime(began);

        // Two hits in each of 100 rounds make 200 both ways, which proves that the fast query and
        // the plain look agree before their times are compared.
        Assert.That((found, plain, bytes), Is.EqualTo((200, 200, 0L)));
        Assert.That(near * 10, Is.LessThan(everything));
    }

    private static SceneObject Box(string name, Vector3 place, Vector2? size = null, SceneObject? parent = null)
    {
        var box = new SceneObject(name, parent);
        box.Add<BoxCollider2D>().Size = size ?? Vector2.One;
        // Set in world space after the parent is given, so the place does not depend on the
        // parent.
        box.Transform.Position = place;
        return box;
    }

    /// <summary>
    /// The query fills the buffer while the argument of Take is worked out, before the names are
    /// read. No hit gives an empty string.
    /// </summary>
    private string At(float x, float y, int mask = -1) =>
        string.Join(' ', _hits.Take(Colliders.At(new(x, y), mask, _hits)).Select(h => h.Name));
}
