/*
 * Build loads a prepared scene, bends its line into a ring and labels the number of stamps. Play
 * drags the sponge over the fog and checks the stamps and the trail.
 */
namespace Lumora.Scenes;

/// <summary>Masks, lines, a trail, stamps into a texture and a label above everything.</summary>
public sealed class WipingScene : TestScene
{
    protected override void Build()
    {
        Scene.Load("Trials/Drawing/Wiping");
        // The 90 points are 4 degrees apart and end at 356, so the first point is not repeated.
        Scene.FindFirst<LineRenderer>()!.SetPoints([.. Enumerable.Range(0, 90).Select(i => 6.5f * OnCircle(i / 90f))]);
        Overlay.Drawing += () => Overlay.Label(new(20, 20, 400, 40), $"{Scene.FindFirst<Wiper>()!.Stamps} stamps", Screen.Height / 50, Color.White);
    }

    public override async Task Play(Player player)
    {
        var middle = Player.PlaceOf(await player.See("Fog"));
        // A zigzag of 12 points around the middle, from (-330, -150) over (-270, 150) to (330,
        // 150), in half a second. Such long, quick legs need the steps between pointer events that
        // Wiper fills in.
        await player.Drag(0.5, [.. Enumerable.Range(0, 12).Select(i => middle + new Vector2(i * 60 - 330, i % 2 * 300 - 150))]);
        Expect(Scene.FindFirst<Wiper>()!.Stamps > 40, "a fast sponge leaves no gaps");
        Expect(Scene.FindFirst<TrailRenderer>()!.Bounds.Size.X > 1, "its trail follows");
    }

    private static Vector3 OnCircle(float share) => new(MathF.Cos(share * MathF.Tau), MathF.Sin(share * MathF.Tau), 0);
}
