using System.Numerics;

namespace Engine;

/// <summary>The place, rotation, scale and shear of a bone in its parent. Angles are in degrees, anticlockwise.</summary>
public record struct BonePlace(Vector2 At, float Turn, Vector2 Scale, Vector2 Shear)
{
    private const float ToRadians = MathF.PI / 180;

    public readonly Matrix3x2 ToMatrix()
    {
        // Most bones of a figure are not turned at any one moment, and take this short way.
        if (Turn == 0 && Shear == Vector2.Zero)
            return new(Scale.X, 0, 0, Scale.Y, At.X, At.Y);
        var (sinX, cosX) = MathF.SinCos((Turn + Shear.X) * ToRadians);
        var (sinY, cosY) = Shear.X == Shear.Y ? (sinX, cosX) : MathF.SinCos((Turn + Shear.Y) * ToRadians);
        return new(cosX * Scale.X, sinX * Scale.X, -sinY * Scale.Y, cosY * Scale.Y, At.X, At.Y);
    }

    /// <summary>The shorter way from one angle to another, in degrees.</summary>
    internal static float Between(float from, float to) => MathF.IEEERemainder(to - from, 360);

    /// <summary>The direction of a vector, in degrees.</summary>
    internal static float AngleOf(Vector2 v) => MathF.Atan2(v.Y, v.X) / ToRadians;

    internal static BonePlace Mix(in BonePlace a, in BonePlace b, float t) => new(
        Vector2.Lerp(a.At, b.At, t),
        a.Turn + Between(a.Turn, b.Turn) * t,
        new(MixScale(a.Scale.X, b.Scale.X, t), MixScale(a.Scale.Y, b.Scale.Y, t)),
        Vector2.Lerp(a.Shear, b.Shear, t));

    /// <summary>
    /// Mixes two scales. A part that only one clip mirrors, such as a foot, flips over at half its width, because it would otherwise vanish for some
    /// frames.
    /// </summary>
    private static float MixScale(float a, float b, float t)
    {
        var scale = a + (b - a) * t;
        return a * b >= 0 ? scale : MathF.CopySign(MathF.Max(MathF.Abs(scale), MathF.Min(MathF.Abs(a), MathF.Abs(b)) / 2), scale);
    }
}
