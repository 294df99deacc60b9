namespace Engine;

/// <summary>
/// A number of particles that appear all at once, at a time in seconds after the effect's round has begun, and as many again after each interval.
/// </summary>
public readonly record struct ParticleBurst(int Count, float Time = 0, int Times = 1, float Interval = 0.1f);
