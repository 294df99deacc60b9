using System.Numerics;

namespace Engine;

/// <summary>
/// Tells where particles appear and which way they fly: out of a point, a disc, a ring, a part of these, a box or a line. A box with a radius has
/// round corners.
/// </summary>
public sealed class ParticleOrigin
{
    /// <summary>The greatest distance from the middle at which particles appear, in the direction of their flight.</summary>
    public float Radius;
    /// <summary>Whether particles appear exactly at the radius, in place of anywhere within it.</summary>
    public bool OnRim;
    /// <summary>The size of a box around the middle in which particles appear. A height of 0 makes a line.</summary>
    public Vector2 Size;
    /// <summary>The direction of flight in degrees, anticlockwise: 0 is to the right, 90 up.</summary>
    public float Direction = 90;
    /// <summary>The angle in degrees over which the directions of flight are spread. 360 is all around.</summary>
    public float Spread = 360;

    /// <param name="picks">Four random numbers from 0 to 1.</param>
    internal (Vector2 Place, Vector2 Direction) Choose(Vector4 picks)
    {
        var (sin, cos) = MathF.SinCos((Direction + Spread * (picks.X - 0.5f)) * MathF.PI / 180);
        var direction = new Vector2(cos, sin);
        // The root spreads the particles evenly over the disc, and not towards its middle.
        var distance = OnRim ? Radius : Radius * MathF.Sqrt(picks.Y);
        return (direction * distance + Size * new Vector2(picks.Z - 0.5f, picks.W - 0.5f), direction);
    }
}
