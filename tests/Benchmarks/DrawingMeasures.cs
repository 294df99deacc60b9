/*
 * Times frames of 3,000 sprites that move, change their heights or stand, next to a plain loop
 * that fills vertices without the engine. Place gives both the same positions. Scatter builds the
 * scene once per trial, so a step only moves the sprites and runs a frame. The particle and
 * skeleton measures share Drawn.
 */
using System.Numerics;
using Engine;

namespace Lumora.Benchmarks;

/// <summary>Measures what drawing costs beside the GPU's own work, with a GPU that only takes the calls. The bare loop writes the same vertices as
/// fast as possible, for comparison with the engine.</summary>
internal static class DrawingMeasures
{
    private const int Sprites = 3000, Pictures = 20;

    public static readonly Measure[] All =
    [
        new("3,000 moving sprites, 20 pictures mixed: bare loop", () =>
        {
            // The array is made here, four vertices for each sprite, so that the timed step
            // allocates none.
            var (vertices, frame) = (new Vertex[Sprites * 4], 0);
            return () => FillBare(vertices, frame++);
        }),
        new("3,000 moving sprites, 20 pictures mixed: engine", () =>
        {
            var (sprites, frame) = (Scatter(), 0);
            return () =>
            {
                frame++;
                for (var i = 0; i < sprites.Length; i++)
                    sprites[i].LocalPosition = Place(i, frame);
                Game.Current.Step();
            };
        }, Drawn),
        new("3,000 moving sprites that change their heights", () =>
        {
            var (sprites, frame) = (Scatter(), 0);
            return () =>
            {
                frame++;
                for (var i = 0; i < sprites.Length; i++)
                    sprites[i].LocalPosition = Place(i, frame) with { Z = (i * 7919 + frame * (i % 13)) % 1000 * 0.001f };
                Game.Current.Step();
            };
        }, Drawn),
        new("3,000 standing sprites", () =>
        {
            Scatter();
            return () => Game.Current.Step();
        }, Drawn),
    ];

    public static GameOptions Drawn() => new() { Gpu = new RecordingGpu() };

    private static Transform[] Scatter()
    {
        new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>().WorldWidth = 16;
        string[] chains = ["CoffeeMachine", "CoffeeToGo", "Pie", "Purse"];
        // Four chains of five levels give the 20 pictures: 7 becomes "CoffeeToGo_3". A larger
        // Pictures needs more chains, or the index runs past the array.
        var pictures = Enumerable.Range(0, Pictures).Select(i => Resources.Load<Sprite>($"Tokens/{chains[i / 5]}_{i % 5 + 1}")!).ToArray();
        return [.. Enumerable.Range(0, Sprites).Select(i =>
        {
            var sprite = new SceneObject { Transform = { LocalPosition = Place(i, 0), LocalScale = new(0.16f) } }.Add<SpriteRenderer>();
            sprite.Sprite = pictures[i % Pictures];
            return sprite.Transform;
        })];
    }

    /// <summary>
    /// Lays out 50 columns and 60 rows: sprite 2999 stands at (7.2, 11.6) in frame 0. All sprites
    /// shift right by 0.01 a frame and jump back after ten.
    /// </summary>
    private static Vector3 Place(int sprite, int frame) => new(sprite % 50 * 0.3f - 7.5f + frame % 10 * 0.01f, sprite / 50 * 0.4f - 12, 0);

    private static void FillBare(Vertex[] vertices, int frame)
    {
        for (var i = 0; i < Sprites; i++)
        {
            var (at, slot) = (Place(i, frame), 0);
            vertices[i * 4] = new() { Position = at, Uv = new(0, 0), Color = Color32.White, Slot = slot };
            vertices[i * 4 + 1] = new() { Position = at + new Vector3(0, 0.32f, 0), Uv = new(0, 1), Color = Color32.White, Slot = slot };
            vertices[i * 4 + 2] = new() { Position = at + new Vector3(0.32f, 0.32f, 0), Uv = new(1, 1), Color = Color32.White, Slot = slot };
            vertices[i * 4 + 3] = new() { Position = at + new Vector3(0.32f, 0, 0), Uv = new(1, 0), Color = Color32.White, Slot = slot };
        }
    }
}
