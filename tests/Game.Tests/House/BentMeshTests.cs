/*
 * Checks the corner positions that the wall components compute from a flat rectangle. Each test
 * builds a wall, sets its bend, steps the game so that the mesh is rebuilt, and compares the
 * corners as text.
 */
using Lumora.House;

namespace Lumora.Tests;

/// <summary>Tests of bent walls. They reach from (-1, -2) to (1, 2), and are written as their four corners, clockwise from the lower left.</summary>
public class BentMeshTests
{
    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End() => _game.Dispose();

    /// <summary>
    /// Vertical 0.5 scales x by 0.5 at the bottom and 1.5 at the top, so -1 becomes -0.5 and -1.5.
    /// Horizontal does the same to y, left and right. A value of 3 acts as 1: factors 0 and 2.
    /// </summary>
    [TestCase(0.5f, 0, "-0.5 -2, -1.5 2, 1.5 2, 0.5 -2")]
    [TestCase(0, 0.5f, "-1 -1, -1 1, 1 3, 1 -3")]
    [TestCase(3, 0, "0 -2, -2 2, 2 2, 0 -2", Description = "No more than 1")]
    [TestCase(0, 0, "-1 -2, -1 2, 1 2, 1 -2")]
    public void APerspectiveWidensOneEndAndNarrowsTheOther(float vertical, float horizontal, string corners)
    {
        var wall = Wall().Add<PerspectiveMesh>();
        if (vertical != 0)
            wall.VerticalPerspective = vertical;
        if (horizontal != 0)
            wall.HorizontalPerspective = horizontal;
        _game.Step();
        Assert.That(Corners(wall), Is.EqualTo(corners));
    }

    [TestCase("Left", "-1.5 -3.5, -1.5 3.5, 0.5 1.5, 0.5 -1.5")]
    [TestCase("Right", "-0.5 -1.5, -0.5 1.5, 1.5 3.5, 1.5 -3.5")]
    [TestCase("Bot", "-3 -4, -1 0, 1 0, 3 -4")]
    [TestCase("Top", "-1 -2, -1 2, 1 2, 1 -2")]
    public void EachSideSlantsItsOwnWay(string side, string corners)
    {
        // The wall stays inactive until the JSON has set its fields, so it wakes with its side and
        // rates in place.
        var o = Wall(active: false);
        var wall = o.Add<WallView>();
        Json.Overwrite(wall, $$"""{ "_side": "{{side}}", "_angleRate": 0.5, "_lengthRate": 0.5 }""");
        o.SetActive(true);
        _game.Step(2);
        Assert.That(Corners(wall), Is.EqualTo(corners));
    }

    private static SceneObject Wall(bool active = true)
    {
        var o = new SceneObject("Wall", active: active);
        var mesh = new Mesh();
        mesh.SetVertices([new(-1, -2, 0), new(-1, 2, 0), new(1, 2, 0), new(1, -2, 0)]);
        o.Add<MeshFilter>().Mesh = mesh;
        return o;
    }

    /// <summary>
    /// Adding 0f turns a negative zero into zero, which would otherwise print as "-0".
    /// </summary>
    private static string Corners(BentMesh wall) => string.Join(", ", wall.Mesh!.Vertices.ToArray().Select(v => FormattableString.Invariant($"{v.X + 0f} {v.Y + 0f}")));
}
