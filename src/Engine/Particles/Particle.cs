using System.Numerics;

namespace Engine;

internal struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Lifetime;
    public float Size;
    /// <summary>The particle's turn on the screen, in degrees.</summary>
    public float Rotation;
    /// <summary>The particle's turn about its own upright axis, in degrees.</summary>
    public float Flip;
    public Color Color;
    /// <summary>The number from which all random values of the particle are made.</summary>
    public uint Seed;

    /// <summary>How far the particle's life has gone, from 0 to 1.</summary>
    public readonly float Progress => Math.Clamp(Age / Lifetime, 0, 1);

    /// <summary>A random number from 0 to below 1. A particle always gets the same one for the same <paramref name="chance"/>.</summary>
    public readonly float Pick(ParticleChance chance) => (Mix(Seed + (uint)chance * 0x9E3779B9) >> 8) / (float)(1 << 24);

    /// <summary>The particle's own value of a setting. Most settings are plain and need no random number.</summary>
    public readonly float Read(MinMaxCurve curve, float time, ParticleChance chance) =>
        curve.Evaluate(time, curve.Mode is MinMaxCurveMode.TwoConstants or MinMaxCurveMode.TwoCurves ? Pick(chance) : 0);

    /// <summary>The particle's own value of a setting at its present age.</summary>
    public readonly float Read(MinMaxCurve curve, ParticleChance chance) => Read(curve, Progress, chance);

    public static uint Mix(uint x)
    {
        x = (x ^ x >> 16) * 0x7FEB352D;
        x = (x ^ x >> 15) * 0x846CA68B;
        return x ^ x >> 16;
    }
}

/// <summary>Names the values that are random for each particle, so that each of them gets a random number of its own.</summary>
internal enum ParticleChance
{
    Distance, Y, Lifetime, Speed, Size, Rotation, Flip, Color,
    SizeOverLifetime, RotationOverLifetime, FlipOverLifetime, ColorOverLifetime, VelocityX, VelocityY, Frame,
}
