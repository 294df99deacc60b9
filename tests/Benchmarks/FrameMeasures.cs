/*
 * Times the engine's frame loop and object handling without drawing options. Each preparation
 * fills a fresh game with objects and returns the step: some steps run a whole frame, others only
 * the operation in question. A step has to leave the scene as it found it, because it is repeated
 * many times on the same objects.
 */
using Engine;

namespace Lumora.Benchmarks;

/// <summary>Measures a frame in which nothing happens, and the cost of creating and removing objects and flows.</summary>
internal static class FrameMeasures
{
    private sealed class Standing : Component;

    private sealed class Updating : Component
    {
        /// <summary>
        /// Gives OnUpdate a little work to do; nothing reads the sum.
        /// </summary>
        public int Count;
        protected override void OnUpdate() => Count++;
    }

    public static readonly Measure[] All =
    [
        new("Empty frame", () => Frame),
        new("Frame: 10,000 inactive, 1,000 standing, 1,000 updating components", () =>
        {
            // The parent is created inactive, which keeps the 10,000 components below it out of
            // the frame although they override OnUpdate.
            var parked = new SceneObject("Parked", null, false);
            for (var i = 0; i < 10_000; i++)
                new SceneObject("", parked).Add<Updating>();
            for (var i = 0; i < 1_000; i++)
                new SceneObject().Add<Standing>();
            for (var i = 0; i < 1_000; i++)
                new SceneObject().Add<Updating>();
            return Frame;
        }),
        new("Frame: 1,000 pending waits", () =>
        {
            // A wait of 1e9 seconds lasts over 31 years, so all 1,000 are still pending in every
            // timed frame.
            for (var i = 0; i < 1_000; i++)
                Wait.Seconds(1e9, Game.Running).Forget();
            return Frame;
        }),
        new("Frame: 20 objects switched off and on among 1,000 updating", () =>
        {
            for (var i = 0; i < 1_000; i++)
                new SceneObject().Add<Updating>();
            var panel = new SceneObject("Panel");
            for (var i = 0; i < 20; i++)
                new SceneObject("", panel).Add<Updating>();
            return () =>
            {
                // Switching the parent reaches its 20 children at once. Both switches come before
                // the frame, so 1,020 components are active when it runs.
                panel.SetActive(false);
                panel.SetActive(true);
                Frame();
            };
        }),
        new("Use ended and begun: 21 components, nobody waits", () =>
        {
            var row = new SceneObject("Row");
            row.Add<Standing>();
            for (var i = 0; i < 20; i++)
                new SceneObject("", row).Add<Standing>();
            return () =>
            {
                row.EndUse();
                row.BeginUse();
            };
        }),
        new("Taken from and given back to a pool of 10,000", () =>
        {
            var (pool, board) = (new SceneObject("Pool", null, false), new SceneObject("Board"));
            for (var i = 0; i < 10_000; i++)
                new SceneObject("", pool).Add<Updating>();
            return () =>
            {
                // Takes the last child, moves it from the inactive pool to the active board and
                // back. The pool holds 10,000 again after each step, and no frame runs in between.
                var token = pool.Children[^1];
                token.SetParent(board, keepWorld: false);
                token.SetParent(pool, keepWorld: false);
            };
        }),
        new("Copying and destroying a template of 21 objects", () =>
        {
            var template = SceneObject.Template("Row");
            template.Add<Standing>();
            for (var i = 0; i < 20; i++)
                SceneObject.Template("", template).Add<Updating>();
            // The template is a root with 20 children. Each copy is destroyed in the same step.
            return () => template.Copy().Destroy();
        }),
    ];

    private static void Frame() => Game.Current.Step();
}
