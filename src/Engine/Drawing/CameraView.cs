using System.Numerics;

namespace Engine;

/// <summary>Tells what lies outside a camera's view.</summary>
internal readonly struct CameraView
{
    private readonly Matrix4x4 _matrix;
    private readonly Vector4 _x, _y, _z;
    private readonly bool _isOrthographic;

    public CameraView(in Matrix4x4 matrix, bool orthographic)
    {
        (_matrix, _isOrthographic) = (matrix, orthographic);
        (_x, _y, _z) = (Vector4.Abs(matrix.X), Vector4.Abs(matrix.Y), Vector4.Abs(matrix.Z));
    }

    public bool Sees(in Bounds bounds, in Matrix4x4 world)
    {
        if (!_isOrthographic)
        {
            var box = bounds.Transform(world);
            return SeesCorners(box.Min, box.Max);
        }
        // The same as a box in the world, without the way through its corners: this runs for each renderer that moves.
        var size = bounds.Size * 0.5f;
        var half = size.X * Vector4.Abs(world.X) + size.Y * Vector4.Abs(world.Y) + size.Z * Vector4.Abs(world.Z);
        var reach = Vector4.One + half.X * _x + half.Y * _y + half.Z * _z;
        var center = Vector4.Abs(Vector4.Transform(Vector4.Transform(bounds.Center, world), _matrix));
        return Vector4.LessThanOrEqualAll(center, reach);
    }

    // Outside when all corners lie beyond one and the same side.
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
