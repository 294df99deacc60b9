/*
 * Returns changed copies of vectors and splits them into parts. Vectors are passed by value, so
 * the caller's own stays unchanged unless the result is assigned.
 */
using System.Numerics;

namespace Velmoran;

public static class Vector2Extensions
{
    public static Vector2 SetX(this Vector2 target, float value) => target with { X = value };
    public static Vector2 SetY(this Vector2 target, float value) => target with { Y = value };
}

public static class Vector3Extensions
{
    public static Vector3 SetX(this Vector3 target, float value) => target with { X = value };
    public static Vector3 SetY(this Vector3 target, float value) => target with { Y = value };
    public static Vector3 SetZ(this Vector3 target, float value) => target with { Z = value };
    /// <summary>
    /// Lets a caller write var (x, y, z) = vector.
    /// </summary>
    public static void Deconstruct(this Vector3 target, out float x, out float y, out float z) => (x, y, z) = (target.X, target.Y, target.Z);
}
