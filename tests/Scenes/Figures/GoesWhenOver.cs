namespace Lumora.Scenes;

/// <summary>An effect that is played once.</summary>
public sealed class GoesWhenOver : Component, IHearsParticles
{
    public void OnParticlesEnded(ParticleSystem system) => Object.Destroy();
}
