using System.Numerics;

namespace Engine;

/// <summary>Tells whether a box lies within a camera's view.</summary>
internal readonly struct CameraView
{
    /// <summary>
    /// The edges of the view. They lie a little further in, so that what only touches a side, as the next part of a room does, is outside.
    /// </summary>
    private static readonly Vector4 Edges = new(0.9999f, 0.9999f, 1, 1);

    private readonly Matrix4x4 _matrix;
    private readonly Vector4 _scale, _offset;
    /// <summary>Whether the camera is neither turned nor has perspective, as nearly all cameras.</summary>
    private readonly bool _isStraight;

    public CameraView(in Matrix4x4 matrix)
    {
        _matrix = matrix;
        _scale = new(matrix.M11, matrix.M22, matrix.M33, 0);
        _offset = new(matrix.M41, matrix.M42, matrix.M43, 0);
        _isStraight = matrix == new Matrix4x4(matrix.M11, 0, 0, 0, 0, matrix.M22, 0, 0, 0, 0, matrix.M33, 0, matrix.M41, matrix.M42, matrix.M43, 1);
    }

    public bool Sees(in Bounds bounds, in Matrix4x4 world)
    {
        if (!_isStraight)
        {
            var box = bounds.Transform(world);
            return SeesCorners(box.Min, box.Max);
        }
        // The result is that of a box in the world, without the way through its corners, because this runs for each renderer that moves.
        var size = bounds.Size * 0.5f;
        var half = size.X * Vector4.Abs(world.X) + size.Y * Vector4.Abs(world.Y) + size.Z * Vector4.Abs(world.Z);
        var center = Vector4.Abs(Vector4.Transform(bounds.Center, world) * _scale + _offset);
        return Vector4.LessThanOrEqualAll(center, Edges + half * _scale);
    }

    // A box is outside when all of its corners lie beyond one and the same side.
    private bool SeesCorners(Vector3 min, Vector3 max)
    {
        var outside = 63;
        for (var i = 0; i < 8; i++)
        {
            Vector3 corner = new((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z);
            var p = Vector4.Transform(corner, _matrix);
            outside &= (p.X < -p.W ? 1 : 0) | (p.X > p.W ? 2 : 0) | (p.Y < -p.W ? 4 : 0) | (p.Y > p.W ? 8 : 0) | (p.Z < -p.W ? 16 : 0) | (p.Z > p.W ? 32 : 0);
        }
        return outside == 0;
    }
}
