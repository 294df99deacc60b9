/*
 * Times a frame with many looping particle effects in front of a camera, either running or
 * stopped, all set up by one method.
 */
using Engine;

namespace Lumora.Benchmarks;

internal static class ParticleMeasures
{
    public static readonly Measure[] All =
    [
        new("Frame: 20 running effects of 50 particles", () => Effects(20, running: true), DrawingMeasures.Drawn),
        new("Frame: 1,000 stopped effects", () => Effects(1_000, running: false), DrawingMeasures.Drawn),
    ];

    private static Action Effects(int count, bool running)
    {
        new SceneObject("Camera").Add<Camera>().Transform.Position = new(0, 0, -10);
        for (var i = 0; i < count; i++)
        {
            var system = new SceneObject().Add<ParticleSystem>();
            (system.Looping, system.Prewarm, system.Rate) = (true, true, 50);
            system.SizeOverLifetime = new Curve(new(0, 0), new(0.2f, 1), new(1, 0));
            // All effects are stopped and cleared first, and only the running measure plays them
            // again, so the stopped ones begin without particles.
            system.Stop(clear: true);
            if (running)
                system.Play();
        }
        return static () => Game.Current.Step();
    }
}
