namespace Engine;

/// <summary>
/// Draws a ribbon behind each particle of the system beside it, in the particle's colour. It stands before the system
/// in the file, so that the ribbons lie below the particles.
/// </summary>
public sealed class ParticleTrails : RibbonRenderer, IParticleRenderer
{
    /// <summary>A factor of the particle's size.</summary>
    public float Width = 0.5f;

    private ParticleSystem? _system;
    private Ribbon[] _ribbons = [];
    private (float, Color)[] _looks = [];
    private int _count;

    protected internal override bool IsInWorldSpace => _system is { WorldSpace: true };

    private protected override ReadOnlySpan<Ribbon> Ribbons => _ribbons.AsSpan(0, _count);

    /// <summary>The ribbons grow again from where the particles are.</summary>
    public override void Clear()
    {
        for (var i = 0; i < _ribbons.Length; i++)
            _ribbons[i].Clear();
        _count = 0;
        MarkStepped();
    }

    internal override void OnSwitched(bool on)
    {
        base.OnSwitched(on);
        _system = Get<ParticleSystem>();
        if (_system is not null)
            _system.Trails = on ? this : null;
        Clear();
    }

    /// <summary>A particle has taken another's place in the list.</summary>
    internal void Swap(int a, int b)
    {
        if (Math.Max(a, b) < _ribbons.Length)
            (_ribbons[a], _ribbons[b]) = (_ribbons[b], _ribbons[a]);
    }

    /// <summary>Another particle begins here.</summary>
    internal void Forget(int particle)
    {
        if (particle < _ribbons.Length)
            _ribbons[particle].Clear();
    }

    internal void Follow(ParticleSystem system, ReadOnlySpan<Particle> particles, double now)
    {
        if (_ribbons.Length < particles.Length)
            Grow(particles.Length);
        _count = particles.Length;
        for (var i = 0; i < particles.Length; i++)
        {
            _ribbons[i].Add(particles[i].Position, now, Length);
            _ribbons[i].Trim(now - Length);
            _looks[i] = (system.SizeOf(particles[i]) * Width, system.ColorOf(particles[i]));
        }
        MarkStepped();
    }

    private protected override (float Width, Color Tint) LookOf(int ribbon) => _looks[ribbon];

    private void Grow(int wanted)
    {
        var had = _ribbons.Length;
        Array.Resize(ref _ribbons, Math.Max(wanted, had * 2));
        Array.Resize(ref _looks, _ribbons.Length);
        for (var i = had; i < _ribbons.Length; i++)
            _ribbons[i] = new();
    }
}
