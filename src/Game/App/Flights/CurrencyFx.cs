namespace Lumora;

/// <summary>A group of particles that flies to or from a currency's counter. <see cref="CurrencyFlyFx"/> starts it.</summary>
public sealed class CurrencyFx
{
    public const int NoLayer = -1;

    private const float DelayBetweenParticles = 0.06f;
    private const float ParticlesJitter = 0.05f;
    /// <summary>How long the trails have to fade after their particle has landed, in seconds.</summary>
    private const float SplashDuration = 2.5f;
    private const float ScaleDuration = 0.3f;
    private const float BounceRadius = 3;
    private const float DepthStep = 0.2f;

    /// <summary>The space between the edge of the window and a received particle that rests, in units of the world. It is enough to swell and to
    /// lean back.</summary>
    private static readonly Vector2 EdgeSpace = new(1, 1.8f);

    private readonly List<PoolableFx> _particles;
    /// <summary>A cancellation token for each particle. Once it is cancelled, the particle is back in the pool or belongs to another
    /// flight.</summary>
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

    /// <summary>Raised with the flight's last layer when all trails have faded. It is not raised for a flight that was cleared.</summary>
    public event Action<int>? Completed;
    /// <summary>Raised when the first particle reaches the counter. Likes raise it for each particle, and a straight flight raises it at its
    /// start.</summary>
    public event Action? ParticleMovedOn;

    /// <summary>The time from the start of the flight until its first particle has landed, in seconds.</summary>
    public float Duration { get; }
    public int CurrentLayer { get; private set; } = NoLayer;
    public IReadOnlyList<PoolableFx> Particles => _particles;

    /// <summary>The upper right corner of the area in which received particles rest. It lies within the window, whose middle is 0.</summary>
    private static Vector2 Edge => new Vector2(8, 8f * Screen.Height / Screen.Width) - EdgeSpace;

    private IEnumerable<PoolableFx> OwnParticles => _particles.Where((_, i) => !_uses[i].IsCancellationRequested);

    /// <summary>Moves the flight to a layer, whose camera then draws for as long as the flight lasts.</summary>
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

    /// <summary>Ends the flight and removes all its particles at once.</summary>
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

    /// <summary>Animates a particle that is received: it bursts out, waits for its turn, swells and leans back, and then flies in a curve to the
    /// target.</summary>
    /// <returns>The time from the start to the particle's landing, in seconds.</returns>
    private float AddIncome(int index, Route route)
    {
        // What is collected out of sight bursts at the nearest place that is seen.
        route = route with { Start = new(Vector2.Clamp(route.Start.AsVector2(), -Edge, Edge), route.Start.Z) };
        var particle = _particles[index].Transform;
        var delay = Math.Max(0, index * DelayBetweenParticles + Chance.Range(-ParticlesJitter, ParticlesJitter));
        var (sin, cos) = MathF.SinCos(Chance.Range(0, MathF.Tau));
        var rest = MirrorIn(route.Start + new Vector3(new Vector2(cos, sin) * BounceRadius * MathF.Sqrt(Chance.Value), -DepthStep * index));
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

    /// <summary>Moves a place beyond the <see cref="Edge"/> as far inside as it was outside.</summary>
    private static Vector3 MirrorIn(Vector3 place)
    {
        var inside = Vector2.Abs(place.AsVector2() + Edge) - Edge;
        return new(Edge - Vector2.Abs(Edge - inside), place.Z);
    }

    /// <returns>The time from the start to the particle's landing, in seconds.</returns>
    private float AddOutcome(int index, Route route)
    {
        var particle = _particles[index].Transform;
        var delay = index * DelayBetweenParticles * 3;
        _animation
            .Insert(delay, particle.DOScaleXY(0.6f, route.FlyDuration))
            .Insert(delay, Fly(particle, route, route.Target.Z - DepthStep * index));
        return delay + route.FlyDuration;
    }

    // The particle dips below the start and passes the middle before it curves into the target.
    private static Tween Fly(Transform particle, Route route, float z)
    {
        var (start, width) = (route.Start, route.Target.X - route.Start.X);
        Vector3[] path = [route.Target with { Z = z }, new(start.X + 0.8f * width, start.Y - 1.5f, z), new(start.X + 0.4f * width, start.Y, z)];
        return particle.MoveAlong(PathKind.Bezier, path, route.FlyDuration).With(Eases.InCubic);
    }

    internal readonly record struct Route(Vector3 Start, Vector3 Target, float BounceDuration, float FlyDuration, bool IsIncome);
}
