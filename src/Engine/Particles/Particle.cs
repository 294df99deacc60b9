using System.Numerics;

namespace Engine;

internal struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Lifetime;
    public float Size;
    /// <summary>Degrees, on the screen and about its own upright axis.</summary>
    public float Rotation, Flip;
    public Color Color;
    /// <summary>All its chances come from this number.</summary>
    public uint Seed;

    /// <summary>0 to 1 of its life.</summary>
    public readonly float Progress => Math.Clamp(Age / Lifetime, 0, 1);

    /// <summary>From 0 to below 1, the same each time for the same chance.</summary>
    public readonly float Pick(ParticleChance chance) => (Mix(Seed + (uint)chance * 0x9E3779B9) >> 8) / (float)(1 << 24);

    /// <summary>The particle's own share of a range. Most settings are plain and draw no chance.</summary>
    public readonly float Read(MinMaxCurve curve, float time, ParticleChance chance) =>
        curve.Evaluate(time, curve.Mode is MinMaxCurveMode.TwoConstants or MinMaxCurveMode.TwoCurves ? Pick(chance) : 0);

    /// <summary>The same at its present age.</summary>
    public readonly float Read(MinMaxCurve curve, ParticleChance chance) => Read(curve, Progress, chance);

    public static uint Mix(uint x)
    {
        x = (x ^ x >> 16) * 0x7FEB352D;
        x = (x ^ x >> 15) * 0x846CA68B;
        return x ^ x >> 16;
    }
}

/// <summary>What is left to chance for each particle.</summary>
internal enum ParticleChance
{
    Distance, Y, Lifetime, Speed, Size, Rotation, Flip, Color,
    SizeOverLifetime, RotationOverLifetime, FlipOverLifetime, ColorOverLifetime, VelocityX, VelocityY, Frame,
}
