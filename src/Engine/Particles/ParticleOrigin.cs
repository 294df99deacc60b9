using System.Numerics;

namespace Engine;

/// <summary>
/// Where particles appear and which way they fly: out of a point, a disc, a ring, a part of these, a box or a line.
/// A box with a radius has round corners.
/// </summary>
public sealed class ParticleOrigin
{
    /// <summary>How far from the middle, in the direction of flight.</summary>
    public float Radius;
    /// <summary>Exactly at the radius, in place of anywhere within.</summary>
    public bool OnRim;
    /// <summary>Of a box around the middle. A height of 0 makes a line.</summary>
    public Vector2 Size;
    /// <summary>Degrees, anticlockwise: 0 is to the right, 90 up.</summary>
    public float Direction = 90;
    /// <summary>Degrees to both sides of the direction together. 360 is all around.</summary>
    public float Spread = 360;

    /// <param name="picks">Four numbers from 0 to 1.</param>
    internal (Vector2 Place, Vector2 Direction) Choose(Vector4 picks)
    {
        var (sin, cos) = MathF.SinCos((Direction + Spread * (picks.X - 0.5f)) * MathF.PI / 180);
        var direction = new Vector2(cos, sin);
        // The root spreads them evenly over the disc, not towards its middle.
        var distance = OnRim ? Radius : Radius * MathF.Sqrt(picks.Y);
        return (direction * distance + Size * new Vector2(picks.Z - 0.5f, picks.W - 0.5f), direction);
    }
}
