using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>
/// An effect that <see cref="FxManager"/> has lent. Giving it back ends its <see cref="Component.Alive"/> and every tween that moves it. Whoever has
/// to know whether the effect is still theirs keeps that token.
/// </summary>
public sealed class PoolableFx : Component, IHearsParticles
{
    private const int DefaultLayer = 0;
    private const float HalfTurn = 180;

    private List<TrailRenderer> _trails = [];
    private MinMaxCurve[] _defaultLifetimes = [];
    private Vector3 _startScale;
    private Quaternion _startRotation;
    private bool _isFlipped, _wasPlayed;

    /// <summary>Raised when the effect is taken or given back, with whether it is in use now.</summary>
    public event Action<bool>? StateChanged;

    /// <summary>The name of the effect in the registry, whatever its object is called.</summary>
    public override string Name { get; set; } = "";
    /// <summary>Whether the effect goes back by itself when its particles have gone. A looping one never does.</summary>
    public bool AutoRelease { get; set; }
    public bool InUse { get; private set; }
    /// <summary>All particle systems of the effect, parents before their children.</summary>
    public IReadOnlyList<ParticleSystem> ParticleSystems { get; private set; } = [];
    public bool IsPlaying => ParticleSystems is [{ IsEmitting: true }, ..];

    public PoolableFx Play()
    {
        _wasPlayed = true;
        foreach (var system in ParticleSystems)
            system.Play(withChildren: false);
        foreach (var trail in _trails)
            trail.Enabled = true;
        return this;
    }

    /// <param name="clear">Whether the particles in the air vanish too.</param>
    public void Stop(bool clear)
    {
        foreach (var system in ParticleSystems)
            system.Stop(clear, withChildren: false);
    }

    public void ClearTrails()
    {
        foreach (var trail in _trails)
        {
            trail.Clear();
            trail.Enabled = false;
        }
    }

    public new void Release() => FxManager.Release(this);

    /// <summary>Gives the effect back after some seconds, in place of the automatic return, unless somebody gives it back before.</summary>
    public Routine ReleaseAfter(float seconds)
    {
        AutoRelease = false;
        return DelayedCall.Run(this, seconds, Release);
    }

    /// <summary>Sets the layer of the effect and of everything below it.</summary>
    public PoolableFx SetLayer(int layer)
    {
        Object.SetLayer(layer, withChildren: true);
        return this;
    }

    public PoolableFx Flip() => Flip(!_isFlipped);

    /// <summary>Turns the effect upside down, or back again.</summary>
    public PoolableFx Flip(bool needFlip)
    {
        if (needFlip == _isFlipped)
            return this;
        _isFlipped = needFlip;
        foreach (var system in ParticleSystems)
        {
            var rotation = system.StartRotation;
            system.StartRotation = rotation.Mode switch
            {
                MinMaxCurveMode.Constant => rotation.Max + HalfTurn,
                MinMaxCurveMode.TwoConstants => MinMaxCurve.Between(rotation.Max + HalfTurn, rotation.Min + HalfTurn),
                _ => rotation,
            };
            system.SetLocalPositionY(-system.Transform.LocalPosition.Y);
        }
        return this;
    }

    /// <summary>Returns how many seconds the particles live that live longest.</summary>
    public float GetLifeTime() => ParticleSystems.Select(static s => s.StartLifetime.Max).DefaultIfEmpty().Max();

    public PoolableFx AppendLifetime(float seconds)
    {
        foreach (var system in ParticleSystems)
            system.StartLifetime = system.StartLifetime.Max + seconds;
        return this;
    }

    /// <summary>Detaches the effect from a parent that goes away. The particles in the air finish their way.</summary>
    public void DetachFromObject()
    {
        Stop(clear: false);
        Object.SetParent(null);
    }

    // The end of the last use may be told a frame late, when the next user has not played the effect yet.
    void IHearsParticles.OnParticlesEnded(ParticleSystem system)
    {
        if (AutoRelease && _wasPlayed && !ParticleSystems[0].Looping)
            Release();
    }

    internal void Init()
    {
        (_startScale, _startRotation) = (Transform.LocalScale, Transform.LocalRotation);
        _trails = AllBelow<TrailRenderer>();
        ParticleSystems = AllBelow<ParticleSystem>();
        _defaultLifetimes = [.. ParticleSystems.Select(static s => s.StartLifetime)];
        foreach (var system in ParticleSystems)
            system.AutoPlay = false;
        Stop(clear: true);
        ClearTrails();
    }

    internal void Begin(Transform? parent, Vector3 localPosition)
    {
        Object.BeginUse();
        // The effect does not keep its size in the world, because the parent may be a card that has yet to grow from nothing.
        Object.SetParent(parent == null ? null : parent.Object, keepWorld: false);
        Transform.LocalPosition = localPosition;
        SetInUse(true);
    }

    internal void Reset(SceneObject pool)
    {
        _wasPlayed = false;
        Stop(clear: true);
        ClearTrails();
        Object.EndUse();
        Flip(false);
        Object.SetParent(pool, keepWorld: false);
        (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (Vector3.Zero, _startRotation, _startScale);
        Object.Layer = DefaultLayer;
        for (var i = 0; i < _defaultLifetimes.Length; i++)
            ParticleSystems[i].StartLifetime = _defaultLifetimes[i];
        SetInUse(false);
    }

    protected override void OnDestroy() => FxManager.Forget(this);

    private void SetInUse(bool inUse)
    {
        InUse = inUse;
        StateChanged.Raise(inUse);
    }
}
