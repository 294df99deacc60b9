namespace Engine;

/// <summary>
/// Emits many small pictures and moves them until they fade: sparks, dust, confetti. All settings can be changed at
/// any time; what belongs to the start of a particle holds for those that come later.
/// </summary>
/// <remarks>
/// In templates a number may be written as 2, as [1, 3] for anywhere between, or as a curve [[0, 0], [0.2, 1], [1, 0]]
/// of time and value. A colour may be written as "#FFD166", as ["#FFD166", "#FF7BA5"] for anywhere between, with more
/// colours for one of them, or as a gradient [[0, "#FFFFFF"], [1, "#FFFFFF00"]]. A burst is a number of particles or
/// [number, time].
/// </remarks>
public sealed partial class ParticleSystem : Renderer, IParticleRenderer
{
    /// <summary>Seconds of one round of emitting.</summary>
    public float Duration = 1;
    public bool Looping;
    /// <summary>A looping effect begins as if it had been running all along.</summary>
    public bool Prewarm;
    /// <summary>Plays whenever its object becomes active.</summary>
    public bool AutoPlay = true;
    public float SimulationSpeed = 1;
    /// <summary>Goes on while the game's time stands still.</summary>
    public bool UnscaledTime;
    /// <summary>No more than so many at a time.</summary>
    public int MaxCount = 200;
    /// <summary>Repeats all chances. Systems with the same seed send their particles the same ways.</summary>
    public int? Seed;
    /// <summary>Tells the components beside it when the effect is over: see <see cref="IHearsParticles"/>.</summary>
    public bool ReportsEnd = true;

    /// <summary>Particles a second, over the round.</summary>
    public MinMaxCurve Rate = 0;
    /// <summary>Particles for each unit that the object moves.</summary>
    public float RateOverDistance;
    public List<ParticleBurst> Bursts = [];
    public ParticleOrigin Origin = new();
    /// <summary>Particles stay where they are when the object moves on.</summary>
    public bool WorldSpace;

    /// <summary>Seconds from Play to the first particle.</summary>
    public MinMaxCurve StartDelay = 0;
    public MinMaxCurve StartLifetime = 1;
    public MinMaxCurve StartSpeed = 1;
    /// <summary>Of the picture's longer side, in units.</summary>
    public MinMaxCurve StartSize = 1;
    /// <summary>Degrees, like all angles.</summary>
    public MinMaxCurve StartRotation = 0;
    public MinMaxGradient StartColor = Color.White;

    /// <summary>Pulls down on the screen, in units a second each second.</summary>
    public float Gravity;
    /// <summary>How quickly the start speed is lost: after 1 / Damping seconds about a third is left.</summary>
    public float Damping;
    /// <summary>Added to the flight, in units a second.</summary>
    public MinMaxCurve VelocityX = 0, VelocityY = 0;
    /// <summary>A factor of the start size.</summary>
    public MinMaxCurve SizeOverLifetime = 1;
    /// <summary>Degrees a second.</summary>
    public MinMaxCurve RotationOverLifetime = 0;
    /// <summary>Degrees a second about the picture's upright axis, as coins and paper turn.</summary>
    public MinMaxCurve FlipOverLifetime = 0;
    public MinMaxGradient ColorOverLifetime = Color.White;

    /// <summary>What the particles show. Without any, they show the material's picture.</summary>
    public List<Sprite> Sprites = [];
    public ParticleSheet Sheet;
    /// <summary>Of a sheet that is a grid.</summary>
    public int Columns = 1, Rows = 1;
    /// <summary>From 0, the first frame, to 1, the last. By itself each particle keeps one of them.</summary>
    public MinMaxCurve FrameOverLifetime = MinMaxCurve.Between(0, 1);
    public Blend Blend;

    private bool _isRunning, _isListed, _isPaused, _hasBegun;
    private long _startFrame;

    /// <summary>New particles still come, if only after the delay.</summary>
    public bool IsEmitting { get; private set; }
    public bool IsPaused => _isPaused;
    /// <summary>Particles alive.</summary>
    public int Count => _count;

    /// <summary>Still emits, or shows particles.</summary>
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

    /// <summary>Begins, goes on after a pause, or leaves it as it is while it emits. Inactive systems do not play.</summary>
    public void Play(bool withChildren = true) => ForEach(withChildren, static s => s.Begin());

    /// <summary>Everything stands still until the next Play or Stop.</summary>
    public void Pause(bool withChildren = true) => ForEach(withChildren, static s =>
    {
        s._isPaused |= s._isRunning;
        s._isRunning = false;
    });

    /// <summary>No new particles. Those in the air finish their way, unless they are cleared.</summary>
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

    /// <summary>Takes away the particles alive. A playing system goes on emitting.</summary>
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
        // Like a tween's, its clock starts with the frame after the call.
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
        // One that was stopped before its first frame, such as a fresh copy in a pool, has nothing to tell.
        var isToldOf = _hasBegun && ReportsEnd;
        _isRunning = _hasBegun = false;
        if (!isToldOf)
            return;
        // Whoever hears of it may destroy the object or take components away.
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
