/*
 * Builds benchmark cases for tweens: many running ones, alone or grouped in sequences, and short
 * ones that are started and killed at once. The setups create their objects and tweens through
 * Move, and the timed action then steps the current game, so a frame's cost includes updating
 * them.
 */
using System.Numerics;
using Engine;

namespace Lumora.Benchmarks;

internal static class TweenMeasures
{
    public static readonly Measure[] All =
    [
        new("Frame: 1,000 running tweens", () =>
        {
            Move(1_000);
            return static () => Game.Current.Step();
        }),
        new("Frame: 100 running sequences of 10 tweens", () =>
        {
            for (var i = 0; i < 100; i++)
            {
                var sequence = new Sequence();
                // 100 sequences of 10 make 1,000 tweens, the number of the first measure, so the
                // two can be compared.
                Move(10).ForEach(t => sequence.Join(t));
            }
            return static () => Game.Current.Step();
        }),
        new("Frame: 100 tweens started and killed by their target", () => StartAndKill),
        new("The same beside 10,000 tweens of others, in a sequence that rests", () =>
        {
            var resting = new Sequence();
            Move(10_000).ForEach(t => resting.Join(t));
            // The paused sequence holds its 10,000 tweens while StartAndKill works on another
            // target.
            resting.Pause();
            return StartAndKill;
        }),
    ];

    private static SceneObject[] Objects(int count) => [.. Enumerable.Range(0, count).Select(static _ => new SceneObject())];

    private static List<Tween> Move(int count) =>
        [.. Objects(count).Select(static o => o.Transform.MoveLocalTo(new Vector3(5, 5, 0), 1e6).With(Eases.OutBack))];

    private static void StartAndKill()
    {
        // Takes the first root of the active scene, so a new object is needed only when the scene
        // has none.
        var transform = Scene.Active.Roots is [var first, ..] ? first.Transform : new SceneObject().Transform;
        for (var i = 0; i < 100; i++)
        {
            transform.MoveLocalXTo(1, 1);
            transform.KillTweens();
        }
        Game.Current.Step();
    }
}
