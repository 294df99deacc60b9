/*
 * Times a frame with 30 animated figures before a camera, once with time running and once with a
 * time scale of 0.
 */
using Engine;

namespace Lumora.Benchmarks;

internal static class SkeletonMeasures
{
    public static readonly Measure[] All =
    [
        new("Frame: 30 heroines playing, seen by a camera", () => Frame(1), DrawingMeasures.Drawn),
        new("Frame: 30 heroines standing", () => Frame(0), DrawingMeasures.Drawn),
    ];

    private static Action Frame(float pace)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        camera.OrthographicSize = 100;
        var heroine = Resources.Load<SceneObject>("Characters/Nola/Nola")!;
        for (var i = 0; i < 30; i++)
        {
            var figure = heroine.Copy().Get<SkeletonAnimation>()!;
            figure.SetAnimation(0, i % 2 == 0 ? "Idle" : "Wave", true);
            // Comes before TimeScale is set, so that standing figures too are spread over their
            // animations: figure 29 is 2.9 ahead of figure 0.
            figure.Update(i * 0.1f);
            figure.TimeScale = pace;
        }
        return static () => Game.Current.Step();
    }
}
