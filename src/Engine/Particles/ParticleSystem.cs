namespace Engine;

/// <summary>
/// Emits many small pictures and moves them until they fade: sparks, dust, confetti. All settings can be changed at any time. Those for the start of
/// a particle hold for the ones that come later.
/// </summary>
/// <remarks>
/// In templates a number may be written as 2, as [1, 3] for anywhere between, or as a curve [[0, 0], [0.2, 1], [1, 0]]
/// of time and value. A colour may be written as "#FFD166", as ["#FFD166", "#FF7BA5"] for anywhere between, with more
/// colours for one of them, or as a gradient [[0, "#FFFFFF"], [1, "#FFFFFF00"]]. A burst is a number of particles or
/// [number, time].
/// </remarks>
public sealed partial class ParticleSystem : Renderer, IParticleRenderer
{
    /// <summary>The seconds of one round of emitting.</summary>
    public float Duration = 1;
    public bool Looping;
    /// <summary>Whether a looping effect begins as if it had been running all along.</summary>
    public bool Prewarm;
    /// <summary>Whether the effect plays each time its object becomes active.</summary>
    public bool AutoPlay = true;
    public float SimulationSpeed = 1;
    /// <summary>Whether the effect goes on while the game's time stands still.</summary>
    public bool UnscaledTime;
    /// <summary>The greatest number of particles at a time.</summary>
    public int MaxCount = 200;
    /// <summary>Fixes all random values. Systems with the same seed send their particles the same ways.</summary>
    public int? Seed;
    /// <summary>Whether the components beside the system are told when the effect is over: see <see cref="IHearsParticles"/>.</summary>
    public bool ReportsEnd = true;

    /// <summary>The number of particles that are emitted in a second, over the round.</summary>
    public MinMaxCurve Rate = 0;
    /// <summary>The number of particles that are emitted for each unit that the object moves.</summary>
    public float RateOverDistance;
    public List<ParticleBurst> Bursts = [];
    public ParticleOrigin Origin = new();
    /// <summary>Whether particles stay where they are when the object moves on.</summary>
    public bool WorldSpace;

    /// <summary>The seconds from Play to the first particle.</summary>
    public MinMaxCurve StartDelay = 0;
    public MinMaxCurve StartLifetime = 1;
    public MinMaxCurve StartSpeed = 1;
    /// <summary>The length of the picture's longer side when the particle appears, in units.</summary>
    public MinMaxCurve StartSize = 1;
    /// <summary>The rotation of the picture when the particle appears, in degrees.</summary>
    public MinMaxCurve StartRotation = 0;
    public MinMaxGradient StartColor = Color.White;

    /// <summary>The acceleration down on the screen, in units a second each second.</summary>
    public float Gravity;
    /// <summary>How quickly particles lose their speed: after 1 / Damping seconds about a third is left.</summary>
    public float Damping;
    /// <summary>The speed along x that is added to a particle's flight, in units a second.</summary>
    public MinMaxCurve VelocityX = 0;
    /// <summary>The speed along y that is added to a particle's flight, in units a second.</summary>
    public MinMaxCurve VelocityY = 0;
    /// <summary>The size over a particle's life, as a factor of the start size.</summary>
    public MinMaxCurve SizeOverLifetime = 1;
    /// <summary>The speed of the turn on the screen, in degrees a second.</summary>
    public MinMaxCurve RotationOverLifetime = 0;
    /// <summary>The speed of the turn about the picture's upright axis, as coins and paper turn, in degrees a second.</summary>
    public MinMaxCurve FlipOverLifetime = 0;
    public MinMaxGradient ColorOverLifetime = Color.White;

    /// <summary>The pictures that the particles show. Without any, they show the material's picture.</summary>
    public List<Sprite> Sprites = [];
    public ParticleSheet Sheet;
    /// <summary>The number of columns on a sheet whose frames lie in a grid.</summary>
    public int Columns = 1;
    /// <summary>The number of rows on a sheet whose frames lie in a grid.</summary>
    public int Rows = 1;
    /// <summary>
    /// The frame that a particle shows over its life, from 0 for the first to 1 for the last. By default each particle keeps a random one.
    /// </summary>
    public MinMaxCurve FrameOverLifetime = MinMaxCurve.Between(0, 1);
    public Blend Blend;

    private bool _isRunning, _isListed, _isPaused, _hasBegun;
    private long _startFrame;

    /// <summary>Whether new particles still come, if only after the delay.</summary>
    public bool IsEmitting { get; private set; }
    /// <summary>The number of particles alive.</summary>
    public int Count => _count;

    /// <summary>Whether the system still emits or shows particles.</summary>
    public bool IsRunning(bool withChildren = true)
    {
        if (!withChildren)
            return IsEmitting || _count > 0;
        var below = ParticleSystems.Borrow();
        Object.CollectBelow(below, inactive: false);
        var found = false;
        foreach (var system in below)
            found |= system.IsRunning(false);
        ParticleSystems.GiveBack(below);
        return found;
    }

    /// <summary>
    /// Begins the effect, or goes on after a pause. A system that emits already is left as it is, and an inactive one does not play.
    /// </summary>
    public void Play(bool withChildren = true) => ForEach(withChildren, static s => s.Begin());

    /// <summary>Moves the effect on at once by so many seconds. One that has just begun is then seen in the same frame, and not only in the next.</summary>
    public void MoveOn(float seconds) => ForEach(true, s => s.Advance(seconds));

    /// <summary>Halts all particles until the next Play or Stop.</summary>
    public void Pause(bool withChildren = true) => ForEach(withChildren, static s =>
    {
        s._isPaused |= s._isRunning;
        s._isRunning = false;
    });

    /// <summary>Ends the emitting. Particles in the air finish their way, unless they are cleared.</summary>
    public void Stop(bool clear = false, bool withChildren = true)
    {
        ForEach(withChildren, static s =>
        {
            s.IsEmitting = false;
            if (s._isPaused)
                s.Run();
        });
        if (clear)
            Clear(withChildren);
    }

    /// <summary>Removes the particles alive. A playing system goes on emitting.</summary>
    public void Clear(bool withChildren = true) => ForEach(withChildren, static s => s.Forget());

    internal override void OnSwitched(bool on)
    {
        base.OnSwitched(on);
        if (on && AutoPlay)
            Begin();
        else if (!on)
        {
            IsEmitting = _isPaused = _isRunning = _hasBegun = false;
            Forget();
        }
    }

    internal void RunFrame()
    {
        // The system's clock starts with the frame after the call, like that of a tween.
        if (!_isRunning || _startFrame == Clock.Frame)
            return;
        _hasBegun |= IsRunning(false);
        if ((UnscaledTime ? Clock.RealDelta : Clock.Delta) * SimulationSpeed is > 0 and var delta)
            Advance(delta);
    }

    internal void EndWhenOver()
    {
        if (!_isRunning || _startFrame == Clock.Frame || IsRunning(false) || IsRunning())
            return;
        // A system that was stopped before its first frame, such as a fresh copy in a pool, has no end to report.
        var isToldOf = _hasBegun && ReportsEnd;
        _isRunning = _hasBegun = false;
        if (!isToldOf)
            return;
        // The loop goes by number, because a listener may destroy the object or take components away.
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is IHearsParticles listener)
                Tell(listener);
    }

    internal bool StaysListed() => _isListed = _isRunning;

    private void Tell(IHearsParticles listener)
    {
        try
        {
            listener.OnParticlesEnded(this);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
    }

    private void Begin()
    {
        if (!IsActiveAndEnabled)
            return;
        if (_isPaused || IsEmitting)
        {
            Run();
            return;
        }
        IsEmitting = true;
        Run();
        BeginEmitting();
        if (Looping && Prewarm && _count == 0)
            RunAhead();
    }

    private void Run()
    {
        (_isPaused, _isRunning, _startFrame) = (false, true, Clock.Frame);
        if (_isListed)
            return;
        _isListed = true;
        ParticleSystems.Add(this);
    }

    private void ForEach(bool withChildren, Action<ParticleSystem> act)
    {
        if (!withChildren)
        {
            act(this);
            return;
        }
        var below = ParticleSystems.Borrow();
        Object.CollectBelow(below);
        foreach (var system in below)
            act(system);
        ParticleSystems.GiveBack(below);
    }
}
