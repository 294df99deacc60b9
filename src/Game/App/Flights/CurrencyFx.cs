namespace Lumora;

/// <summary>A handful of particles on their way to a counter, or out of it. <see cref="CurrencyFlyFx"/> starts them.</summary>
public sealed class CurrencyFx
{
    public const int NoLayer = -1;

    private const float DelayBetweenParticles = 0.06f;
    private const float ParticlesJitter = 0.05f;
    /// <summary>What the trails get to fade after their particle has landed.</summary>
    private const float SplashDuration = 2.5f;
    private const float ScaleDuration = 0.3f;
    private const float BounceRadius = 3;
    private const float DepthStep = 0.2f;

    private readonly List<PoolableFx> _particles;
    /// <summary>Of each particle. One that has ended is back in the pool, or flies for somebody else.</summary>
    private readonly List<CancellationToken> _uses;
    private readonly Sequence _animation = new();

    internal CurrencyFx(List<PoolableFx> particles, Route route, bool eachArrivalCounts)
    {
        _particles = particles;
        _uses = particles.ConvertAll(static p => p.Alive);
        Duration = route.FlyDuration + DelayBetweenParticles + (route.IsIncome ? route.BounceDuration + ScaleDuration : 0);
        for (var i = 0; i < particles.Count; i++)
        {
            var lifetime = route.IsIncome ? AddIncome(i, route) : AddOutcome(i, route);
            if (i == 0 || (route.IsIncome && eachArrivalCounts))
                _animation.InsertCall(route.IsIncome ? lifetime : 0, () => ParticleMovedOn.Raise());
            particles[i].ParticleSystems[0].StartLifetime = lifetime;
            particles[i].Play().ReleaseAfter(lifetime + SplashDuration);
        }
        _animation.Interval(SplashDuration).OnCompleted(() =>
        {
            var layer = CurrentLayer;
            Clear();
            Completed.Raise(layer);
        });
    }

    /// <summary>With the layer that it was on last. Not for a flight that was cleared.</summary>
    public event Action<int>? Completed;
    /// <summary>The first particle has arrived, or for likes each one. A straight flight tells it as it starts.</summary>
    public event Action? ParticleMovedOn;

    /// <summary>Seconds until the first particle has landed.</summary>
    public float Duration { get; }
    public int CurrentLayer { get; private set; } = NoLayer;
    public IReadOnlyList<PoolableFx> Particles => _particles;

    private IEnumerable<PoolableFx> OwnParticles => _particles.Where((_, i) => !_uses[i].IsCancellationRequested);

    /// <summary>The layer's camera draws for as long as the flight is there.</summary>
    public void SetLayer(int layer)
    {
        if (!_animation.IsRunning)
            return;
        foreach (var particle in OwnParticles)
            particle.SetLayer(layer);
        CameraManager.RemoveCameraRequest(this, CurrentLayer);
        CurrentLayer = layer;
        CameraManager.AddCameraRequest(this, layer);
    }

    /// <summary>Everything vanishes at once.</summary>
    public void Clear()
    {
        CameraManager.RemoveCameraRequest(this, CurrentLayer);
        CurrentLayer = NoLayer;
        _animation.Kill();
        foreach (var particle in OwnParticles)
            particle.Release();
        _particles.Clear();
        CurrencyFlyFx.Forget(this);
    }

    /// <summary>Springs out, waits for its turn, swells and leans back, then swings into the target.</summary>
    /// <returns>When it lands.</returns>
    private float AddIncome(int index, Route route)
    {
        var particle = _particles[index].Transform;
        var delay = Math.Max(0, index * DelayBetweenParticles + Chance.Range(-ParticlesJitter, ParticlesJitter));
        var (sin, cos) = MathF.SinCos(Chance.Range(0, MathF.Tau));
        var rest = route.Start + new Vector3(new Vector2(cos, sin) * BounceRadius * MathF.Sqrt(Chance.Value), -DepthStep * index);
        var side = route.Target.X >= route.Start.X ? 1 : -1;

        _animation.Insert(0, new Sequence()
            .Append(particle.MoveTo(rest, route.BounceDuration).With(Eases.OutBack))
            .Interval(delay)
            .Append(particle.DOScaleXY(1.4f, ScaleDuration).With(Eases.InOutQuad))
            .Join(particle.MoveTo(new Vector2(rest.X - 0.1f * side, rest.Y - 0.8f), ScaleDuration).With(Eases.InSine))
            .Join(particle.TurnTo(-35 * side, ScaleDuration).With(Eases.InOutSine))
            .Append(particle.DOScaleXY(0.6f, route.FlyDuration).With(Eases.InQuad))
            .Join(particle.TurnTo(45 * side, route.FlyDuration).With(Eases.InQuad))
            .Join(Fly(particle, route, route.Target.Z + 0.3f)));
        return route.BounceDuration + delay + ScaleDuration + route.FlyDuration;
    }

    /// <returns>When it lands.</returns>
    private float AddOutcome(int index, Route route)
    {
        var particle = _particles[index].Transform;
        var delay = index * DelayBetweenParticles * 3;
        _animation
            .Insert(delay, particle.DOScaleXY(0.6f, route.FlyDuration))
            .Insert(delay, Fly(particle, route, route.Target.Z - DepthStep * index));
        return delay + route.FlyDuration;
    }

    // Dips below the start and swings out beyond the middle before it curves into the target.
    private static Tween Fly(Transform particle, Route route, float z)
    {
        var (start, width) = (route.Start, route.Target.X - route.Start.X);
        Vector3[] path = [route.Target with { Z = z }, new(start.X + 0.8f * width, start.Y - 1.5f, z), new(start.X + 0.4f * width, start.Y, z)];
        return particle.MoveAlong(PathKind.Bezier, path, route.FlyDuration).With(Eases.InCubic);
    }

    internal readonly record struct Route(Vector3 Start, Vector3 Target, float BounceDuration, float FlyDuration, bool IsIncome);
}
