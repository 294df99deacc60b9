using System.Numerics;

namespace Engine;

/// <summary>Makes tweens that move a transform along a path. The path begins where the transform stands when the tween starts.</summary>
public static class PathTweens
{
    extension(Transform transform)
    {
        /// <summary>Moves along a path whose points are places in the world.</summary>
        /// <param name="front">The transform's own axis that points ahead on the way, turned about z. Without one it keeps its rotation.</param>
        public Tween MoveAlong(PathKind kind, IReadOnlyList<Vector3> points, double seconds, int resolution = 10, Vector2? front = null) =>
            Follow(() => transform.Position, p => transform.Position = p, z => transform.WorldAngles = new(0, 0, z),
                kind, points, seconds, resolution, front).BindTo(transform);

        /// <summary>Moves along a path whose points are in the parent's space.</summary>
        /// <inheritdoc cref="MoveAlong"/>
        public Tween MoveLocalAlong(PathKind kind, IReadOnlyList<Vector3> points, double seconds, int resolution = 10, Vector2? front = null) =>
            Follow(() => transform.LocalPosition, p => transform.LocalPosition = p, z => transform.LocalAngles = new(0, 0, z),
                kind, points, seconds, resolution, front).BindTo(transform);
    }

    private static Tween Follow(Func<Vector3> get, Action<Vector3> set, Action<float> turn,
        PathKind kind, IReadOnlyList<Vector3> points, double seconds, int resolution, Vector2? front)
    {
        MotionPath path = null!;
        return Tween.Float(Begin, Show, 1, seconds);

        float Begin()
        {
            path = new(kind, get(), [.. points], resolution);
            return 0;
        }

        void Show(float t)
        {
            set(path.At(t));
            if (front is { } axis && path.Direction(t) is var way && (way.X != 0 || way.Y != 0))
                turn((MathF.Atan2(way.Y, way.X) - MathF.Atan2(axis.Y, axis.X)) * 180 / MathF.PI);
        }
    }
}
