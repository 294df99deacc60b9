using System.Numerics;

namespace Engine;

// This part emits the particles, moves them and takes them away.
public sealed partial class ParticleSystem
{
    /// <summary>The seconds by which a particle may be early: what is due within 0.1 ms is due now, as for all waits.</summary>
    private const float Slack = 1e-4f;
    private const float ShortestRound = 0.01f;
    private const float LongestRunAhead = 30;

    private Particle[] _particles = [];
    private int _count;
    private uint _seed, _born;
    private float _delay, _time, _due, _longestLife;
    private double _clock;
    private Vector3 _place;

    /// <summary>Draws ribbons behind the particles. It is the component on the same object.</summary>
    public ParticleTrails? Trails { get; internal set; }

    private void BeginEmitting()
    {
        _seed = Seed is { } seed ? Particle.Mix((uint)seed + 1) : ParticleSystems.NextSeed();
        _delay = StartDelay.Evaluate(0, Particle.Mix(_seed) / (float)uint.MaxValue);
        (_born, _time, _due, _longestLife) = (0, 0, 0.5f, 0);
        _place = Transform.Position;
    }

    private void Forget()
    {
        _count = 0;
        Trails?.Clear();
        MarkStepped();
    }

    private void RunAhead()
    {
        _delay = 0;
        for (var time = 0f; time < Math.Min(Math.Max(Duration, _longestLife), LongestRunAhead); time += 1 / 30f)
            Advance(1 / 30f);
    }

    private void Advance(float delta)
    {
        _clock += delta;
        Move(delta);
        if (IsEmitting)
            Emit(delta);
        _place = Transform.Position;
        Trails?.Follow(this, _particles.AsSpan(0, _count), _clock);
        MarkStepped();
    }

    private void Move(float delta)
    {
        var pull = Pull;
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Lifetime - Slack)
                continue;
            Fly(ref particle, delta, pull);
            // The particles keep their order, because they would otherwise jump before one another.
            if (kept != i)
            {
                _particles[kept] = particle;
                Trails?.Swap(kept, i);
            }
            kept++;
        }
        _count = kept;
    }

    /// <summary>The acceleration by gravity. It leads down on the screen, however the object is turned.</summary>
    private Vector3 Pull => Gravity == 0 ? default
        : WorldSpace ? new(0, -Gravity, 0)
        : Vector3.Transform(new(0, -Gravity, 0), Quaternion.Inverse(Transform.Rotation));

    private void Fly(ref Particle particle, float delta, Vector3 pull)
    {
        particle.Velocity = (particle.Velocity + pull * delta) * (Damping == 0 ? 1 : MathF.Exp(-Damping * delta));
        particle.Position += (particle.Velocity + new Vector3(
            particle.Read(VelocityX, ParticleChance.VelocityX),
            particle.Read(VelocityY, ParticleChance.VelocityY), 0)) * delta;
        particle.Rotation += particle.Read(RotationOverLifetime, ParticleChance.RotationOverLifetime) * delta;
        particle.Flip += particle.Read(FlipOverLifetime, ParticleChance.FlipOverLifetime) * delta;
    }

    private void Emit(float delta)
    {
        var left = delta;
        if (_delay > 0)
        {
            var waited = Math.Min(_delay, left);
            (_delay, left) = (_delay - waited, left - waited);
            if (_delay > Slack)
                return;
            _delay = 0;
        }

        var round = Math.Max(Duration, ShortestRound);
        while (left > 0 && IsEmitting)
        {
            var (from, step) = (_time, Math.Min(left, round - _time));
            left -= step;
            _time += step;
            var isOver = _time >= round - Slack;
            EmitBursts(from, isOver ? float.PositiveInfinity : _time, left, delta);
            EmitSteadily(step, left, delta);
            if (isOver)
                (_time, IsEmitting) = (0, Looping);
        }
    }

    /// <param name="left">The seconds that remain of the frame behind this piece of it.</param>
    private void EmitBursts(float from, float to, float left, float frame)
    {
        foreach (var burst in Bursts)
            for (var i = 0; i < burst.Times; i++)
                if (burst.Time + i * burst.Interval is var time && time >= from && time < to)
                    for (var n = 0; n < burst.Count; n++)
                        Add(left + Math.Max(0, _time - time), frame);
    }

    private void EmitSteadily(float step, float left, float frame)
    {
        var rate = Rate.Evaluate(_time / Math.Max(Duration, ShortestRound), 0.5f);
        if (RateOverDistance > 0)
            rate += RateOverDistance * Vector3.Distance(Transform.Position, _place) / frame;
        _due += rate * step;
        for (; _due >= 1; _due--)
            Add(left + (_due - 1) / rate, frame);
    }

    /// <param name="age">The seconds since the particle appeared. A frame may hold many particles, one after the other.</param>
    private void Add(float age, float frame)
    {
        _born++;
        if (_count >= MaxCount)
            return;
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Max(8, _count * 2));

        ref var particle = ref _particles[_count];
        particle = new() { Seed = Particle.Mix(_seed + _born * 0x9E3779B9) };
        var time = _time / Math.Max(Duration, ShortestRound);
        var (place, direction) = Origin.Choose(new(Spread(0.618034f), particle.Pick(ParticleChance.Distance), Spread(0.7548777f), particle.Pick(ParticleChance.Y)));
        particle.Lifetime = particle.Read(StartLifetime, time, ParticleChance.Lifetime);
        if (age >= particle.Lifetime - Slack)
            return;
        particle.Position = new(place, 0);
        particle.Velocity = new(direction * particle.Read(StartSpeed, time, ParticleChance.Speed), 0);
        particle.Size = particle.Read(StartSize, time, ParticleChance.Size);
        particle.Rotation = particle.Read(StartRotation, time, ParticleChance.Rotation);
        particle.Color = StartColor.Evaluate(time, particle.Pick(ParticleChance.Color));
        if (WorldSpace)
            Release(ref particle, age / frame);

        particle.Age = age;
        Fly(ref particle, age, Pull);
        Trails?.Forget(_count);
        _count++;
        _longestLife = Math.Max(_longestLife, particle.Lifetime);
    }

    /// <summary>
    /// A number from 0 to 1 that lies in a gap which the earlier particles left. With plain random numbers, a few stars could all fly to one side.
    /// </summary>
    private float Spread(float step) => (float)((_born * (double)step + _seed / (double)uint.MaxValue) % 1);

    /// <summary>
    /// Moves a new particle from the object's space into the world, to where the object was when the particle appeared, with the object's size and
    /// rotation.
    /// </summary>
    private void Release(ref Particle particle, float back)
    {
        ref readonly var world = ref Transform.World;
        particle.Position = Vector3.Transform(particle.Position, world) + (_place - world.Translation) * Math.Min(back, 1);
        particle.Velocity = Vector3.TransformNormal(particle.Velocity, world);
        particle.Size *= new Vector2(world.M11, world.M12).Length();
        particle.Rotation += MathF.Atan2(world.M12, world.M11) * 180 / MathF.PI;
    }
}
