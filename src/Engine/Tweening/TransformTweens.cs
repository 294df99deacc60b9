using System.Numerics;

namespace Engine;

/// <summary>
/// Makes tweens that move, scale and turn a transform, and that are bound to it. A move over one or two axes leaves the others to whoever else moves
/// them.
/// </summary>
public static class TransformTweens
{
    extension(Transform transform)
    {
        public Tween MoveTo(Vector3 end, double seconds) =>
            Tween.Vector(() => transform.Position, p => transform.Position = p, end, seconds).BindTo(transform);

        public Tween MoveTo(Vector2 end, double seconds) =>
            Tween.Vector(() => transform.Position.AsVector2(), p => transform.Position = new(p, transform.Position.Z), end, seconds).BindTo(transform);

        public Tween MoveXTo(float end, double seconds) =>
            Tween.Float(() => transform.Position.X, x => transform.Position = transform.Position with { X = x }, end, seconds).BindTo(transform);

        public Tween MoveYTo(float end, double seconds) =>
            Tween.Float(() => transform.Position.Y, y => transform.Position = transform.Position with { Y = y }, end, seconds).BindTo(transform);

        public Tween MoveLocalTo(Vector3 end, double seconds) =>
            Tween.Vector(() => transform.LocalPosition, p => transform.LocalPosition = p, end, seconds).BindTo(transform);

        public Tween MoveLocalTo(Vector2 end, double seconds) =>
            Tween.Vector(() => transform.LocalPosition.AsVector2(), p => transform.LocalPosition = new(p, transform.LocalPosition.Z), end, seconds).BindTo(transform);

        public Tween MoveLocalXTo(float end, double seconds) =>
            Tween.Float(() => transform.LocalPosition.X, x => transform.LocalPosition = transform.LocalPosition with { X = x }, end, seconds).BindTo(transform);

        public Tween MoveLocalYTo(float end, double seconds) =>
            Tween.Float(() => transform.LocalPosition.Y, y => transform.LocalPosition = transform.LocalPosition with { Y = y }, end, seconds).BindTo(transform);

        public Tween MoveLocalZTo(float end, double seconds) =>
            Tween.Float(() => transform.LocalPosition.Z, z => transform.LocalPosition = transform.LocalPosition with { Z = z }, end, seconds).BindTo(transform);

        public Tween ScaleTo(Vector3 end, double seconds) =>
            Tween.Vector(() => transform.LocalScale, s => transform.LocalScale = s, end, seconds).BindTo(transform);

        public Tween ScaleTo(Vector2 end, double seconds) =>
            Tween.Vector(() => transform.LocalScale.AsVector2(), s => transform.LocalScale = new(s, transform.LocalScale.Z), end, seconds).BindTo(transform);

        /// <summary>Scales all three axes to the same value.</summary>
        public Tween ScaleTo(float end, double seconds) => transform.ScaleTo(new Vector3(end), seconds);

        public Tween ScaleXTo(float end, double seconds) =>
            Tween.Float(() => transform.LocalScale.X, x => transform.LocalScale = transform.LocalScale with { X = x }, end, seconds).BindTo(transform);

        public Tween ScaleYTo(float end, double seconds) =>
            Tween.Float(() => transform.LocalScale.Y, y => transform.LocalScale = transform.LocalScale with { Y = y }, end, seconds).BindTo(transform);

        /// <summary>Turns to an angle about z in the world, the short way round.</summary>
        public Tween TurnTo(float degrees, double seconds) =>
            Turn(() => transform.WorldAngles, angles => transform.WorldAngles = angles, degrees, seconds).BindTo(transform);

        /// <summary>Turns to an angle about z in the parent, the short way round.</summary>
        public Tween TurnLocalTo(float degrees, double seconds) =>
            Turn(() => transform.LocalAngles, angles => transform.LocalAngles = angles, degrees, seconds).BindTo(transform);

        /// <summary>
        /// Turns by an angle about the transform's own z axis, from the rotation that it has. It may go more than once round, or on endlessly.
        /// </summary>
        public Tween TurnBy(float degrees, double seconds)
        {
            // The angle is in double precision, because a wheel that has turned for hours would begin to stutter otherwise.
            var turned = 0.0;
            return new ValueTween<double, DoubleMath>(() => turned, Turn, degrees, seconds).BindTo(transform);

            void Turn(double to)
            {
                var step = Angles.ToRotation(new(0, 0, (float)Math.IEEERemainder(to - turned, 360)));
                transform.LocalRotation = Quaternion.Normalize(transform.LocalRotation * step);
                turned = to;
            }
        }
    }

    private static Tween Turn(Func<Vector3> get, Action<Vector3> set, float degrees, double seconds)
    {
        var angles = Vector3.Zero;
        return new ValueTween<double, DoubleMath>(() => (angles = get()).Z, z => set(angles with { Z = (float)Math.IEEERemainder(z, 360) }),
            degrees, seconds, start => start + Math.IEEERemainder(degrees - start, 360));
    }
}
