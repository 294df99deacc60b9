namespace Lumora;

/// <summary>An effect of the pool <see cref="VFX"/>. It returns to the pool by itself when its particles have disappeared.</summary>
[Needs(typeof(ParticleSystem))]
public class BasePoolableVfxView : Component, IHearsParticles, Velmoran.ObjectPool.IReleasable
{
    private int _ownLayer;

    public ParticleSystem ParticleSystem { get; private set; } = null!;

    public virtual void Play() => ParticleSystem.Play();

    public virtual void Play(Vector3 position)
    {
        Transform.Position = position;
        Play();
    }

    /// <param name="position">The position in the world.</param>
    public void Play(Vector3 position, Transform? parentTransform)
    {
        Transform.Position = position;
        Transform.Parent = parentTransform;
        Play();
    }

    /// <summary>Stops new particles. The existing ones complete their lives.</summary>
    public virtual void Stop() => ParticleSystem.Stop();

    public void Clear() => ParticleSystem.Clear();

    public new virtual void Release() => VFX.Release(this);

    void IHearsParticles.OnParticlesEnded(ParticleSystem system) => OnEffectStopped();

    // A lesson may have moved the effect to another layer together with its token, where the next user would not see it.
    void Velmoran.ObjectPool.IReleasable.OnReleased() => Object.SetLayer(_ownLayer, withChildren: true);

    protected override void OnWake() => (ParticleSystem, _ownLayer) = (Get<ParticleSystem>()!, Object.Layer);

    protected virtual void OnEffectStopped() => Release();
}
