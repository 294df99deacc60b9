using System.Numerics;

namespace Engine;

/// <summary>Makes tweens that let a transform jump, punch and shake, and that are bound to it. Punches and shakes end where they began.</summary>
public static class AttentionTweens
{
    extension(Transform transform)
    {
        /// <summary>Moves to a place in the world in a number of equal hops.</summary>
        public Tween Jump(Vector3 end, float height, int count, double seconds) =>
            Hop(() => transform.Position, p => transform.Position = p, end, height, count, seconds).BindTo(transform);

        public Tween JumpLocal(Vector3 end, float height, int count, double seconds) =>
            Hop(() => transform.LocalPosition, p => transform.LocalPosition = p, end, height, count, seconds).BindTo(transform);

        /// <summary>Swings out by the amount and back, with a number of ever smaller swings a second.</summary>
        /// <param name="elasticity">How far the swings go to the other side: 0 not at all, 1 as far.</param>
        public Tween PunchPosition(Vector3 amount, double seconds, int vibrato = 10, float elasticity = 1) =>
            Swing(() => transform.LocalPosition, p => transform.LocalPosition = p, () => Punch(amount, Swings(vibrato, seconds), elasticity), seconds).BindTo(transform);

        /// <inheritdoc cref="PunchPosition"/>
        public Tween PunchScale(Vector3 amount, double seconds, int vibrato = 10, float elasticity = 1) =>
            Swing(() => transform.LocalScale, s => transform.LocalScale = s, () => Punch(amount, Swings(vibrato, seconds), elasticity), seconds).BindTo(transform);

        /// <summary>
        /// Swings about at random, in a way that is worked out when the tween starts. Without a strength in z, that axis is left to whoever else
        /// moves it.
        /// </summary>
        /// <param name="vibrato">The number of swings in a second.</param>
        /// <param name="randomness">The degrees by which each swing may miss the way straight back. 0 shakes along one line.</param>
        /// <param name="snapping">Whether the offsets are whole units.</param>
        public Tween ShakePosition(Vector3 strength, double seconds, int vibrato = 10, float randomness = 90, bool snapping = false, bool fadeOut = true) =>
            Swing(() => transform.LocalPosition, p => transform.LocalPosition = strength.Z == 0 ? p with { Z = transform.LocalPosition.Z } : p, () => Shake(strength, Swings(vibrato, seconds), randomness, fadeOut), seconds, snapping).BindTo(transform);

        /// <inheritdoc cref="ShakePosition"/>
        public Tween ShakeScale(Vector3 strength, double seconds, int vibrato = 10, float randomness = 90, bool fadeOut = true) =>
            Swing(() => transform.LocalScale, s => transform.LocalScale = s, () => Shake(strength, Swings(vibrato, seconds), randomness, fadeOut), seconds).BindTo(transform);
    }

    private static Tween Hop(Func<Vector3> get, Action<Vector3> set, Vector3 end, float height, int count, double seconds)
    {
        var start = Vector3.Zero;
        return Tween.Float(Begin, Show, 1, seconds);

        float Begin()
        {
            start = get();
            return 0;
        }

        void Show(float t)
        {
            var hop = t * count % 1;
            set(Vector3Math.Mix(start, end, t) + new Vector3(0, height * 4 * hop * (1 - hop), 0));
        }
    }

    // There are at least two swings, out and back.
    private static int Swings(int vibrato, double seconds) => Math.Max(2, (int)(vibrato * seconds));

    private static Vector3[] Punch(Vector3 amount, int swings, float elasticity)
    {
        var offsets = new Vector3[swings + 1];
        for (var i = 1; i < swings; i++)
            offsets[i] = amount * (1 - (i - 1f) / swings) * (i % 2 == 1 ? 1 : -elasticity);
        return offsets;
    }

    private static Vector3[] Shake(Vector3 strength, int swings, float randomness, bool fadeOut)
    {
        var offsets = new Vector3[swings + 1];
        var angle = Chance.Range(0f, 360f);
        for (var i = 1; i < swings; i++)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            offsets[i] = strength * new Vector3(cos, sin, Chance.Range(-1f, 1f)) * (fadeOut ? 1 - (i - 1f) / swings : 1);
            angle += 180 + Chance.Range(-randomness, randomness);
        }
        return offsets;
    }

    /// <summary>Moves through offsets from the start value, slowing down towards each of them.</summary>
    private static Tween Swing(Func<Vector3> get, Action<Vector3> set, Func<Vector3[]> plan, double seconds, bool snapping = false)
    {
        var start = Vector3.Zero;
        Vector3[] offsets = [];
        return Tween.Float(Begin, Show, 1, seconds);

        float Begin()
        {
            start = get();
            offsets = plan();
            return 0;
        }

        void Show(float t)
        {
            var place = Math.Clamp(t, 0, 1) * (offsets.Length - 1);
            var from = Math.Min((int)place, offsets.Length - 2);
            var offset = Vector3Math.Mix(offsets[from], offsets[from + 1], Eases.OutQuad(place - from));
            set(start + (snapping ? Vector3.Round(offset) : offset));
        }
    }
}
