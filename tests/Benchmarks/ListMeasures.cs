/*
 * Times a frame while a list of 10 or 1,000 rows scrolls up and down, so that the two results show
 * what rows outside the view cost.
 */
using Engine;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Measures a leaderboard while the player scrolls it. Rows outside the view should cost next to nothing.</summary>
internal static class ListMeasures
{
    public static readonly Measure[] All = [.. new[] { 10, 1_000 }.Select(rows => new Measure($"Scrolling a list of {rows:N0} rows", () => Scroll(rows), Drawn))];

    private static GameOptions Drawn() => new() { Gpu = new RecordingGpu() };

    private static Action Scroll(int rows)
    {
        new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>().WorldWidth = 16;
        // The object stays inactive until its collider, view and container are in place; the rows
        // follow after that.
        var o = new SceneObject("List", active: false);
        o.Add<BoxCollider2D>().Size = new(12, 16);
        var list = o.Add<VerticalListView>();
        list.Container = new SceneObject("Container", o).Transform;
        o.SetActive(true);
        for (var i = 0; i < rows; i++)
            list.Add(Resources.Load<SceneObject>("Toolkit/Row")!.Copy().Add<ListElement>());

        var frame = 0;
        return () =>
        {
            // Runs from 1 down to 0 and back in 200 frames: frame 0 gives 1, frame 100 gives 0 and
            // frame 150 gives 0.5.
            list.ContainerNormalizedPosition = MathF.Abs(frame++ % 200 - 100) / 100f;
            Game.Current.Step();
        };
    }
}
