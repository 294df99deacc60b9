namespace Engine;

/// <summary>Particles that appear all at once, at a time of the round, and again after each interval.</summary>
public readonly record struct ParticleBurst(int Count, float Time = 0, int Times = 1, float Interval = 0.1f);
