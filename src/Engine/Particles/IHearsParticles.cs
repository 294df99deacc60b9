namespace Engine;

/// <summary>For components beside a particle system that want to know when its effect is over.</summary>
public interface IHearsParticles
{
    /// <summary>
    /// The system emits no more, and the last particle here and below has gone. Comes with the frame's particle step,
    /// never inside a call of Stop or Clear, and not to objects that were switched off meanwhile.
    /// </summary>
    void OnParticlesEnded(ParticleSystem system);
}
