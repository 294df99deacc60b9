namespace Engine;

/// <summary>Particles that appear all at once. The first come at a time of the round in seconds, and more after each interval.</summary>
public readonly record struct ParticleBurst(int Count, float Time = 0, int Times = 1, float Interval = 0.1f);
