/*
 * Checks that a draw list's Extras stay as long as its Vertices when one surface whose shader
 * reads place is followed by plain ones.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class DrawListTests
{
    [Test]
    public void PlainSurfacesMayFollowOneThatKnowsItsPlaces()
    {
        using var game = new TestGame();
        var mesh = new Mesh();
        mesh.SetVertices([Vector3.Zero, Vector3.UnitX, Vector3.UnitY]);
        mesh.SetTriangles([0, 1, 2]);
        var list = new DrawList();
        Draw(new(new Shader("Shine", "#fragment\nvoid main() { result = vec4(place, 0.0, 1.0); }")));
        // Two hundred plain triangles push the list far past the first surface's three vertices,
        // so an Extras count that stopped there would show.
        for (var i = 0; i < 200; i++)
            Draw(Material.Default);
        Assert.That(list.Extras.Length, Is.EqualTo(list.Vertices.Length), "the GPU reads one for each vertex");

        void Draw(Material material) => list.Add(mesh, Matrix4x4.Identity, DrawStep.Content, material, null, null, SpriteMasking.None);
    }
}
