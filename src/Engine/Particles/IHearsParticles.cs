namespace Engine;

/// <summary>Implemented by components beside a particle system that want to know when its effect is over.</summary>
public interface IHearsParticles
{
    /// <summary>
    /// Called when the system emits no more, and the last particle on its object and below it has gone. It comes with the frame's particle step,
    /// never inside a call of Stop or Clear, and not to objects that were switched off meanwhile.
    /// </summary>
    void OnParticlesEnded(ParticleSystem system);
}
