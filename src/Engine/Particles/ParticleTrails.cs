namespace Engine;

/// <summary>
/// Draws a ribbon behind each particle of the system beside it, in the particle's colour. It stands before the system in the file, so that the
/// ribbons lie below the particles.
/// </summary>
public sealed class ParticleTrails : Renderer, IParticleRenderer
{
    /// <summary>The length of a ribbon, in seconds of the particle's flight.</summary>
    public float Length = 0.3f;
    /// <summary>The width of a ribbon, as a factor of the particle's size.</summary>
    public float Width = 0.5f;
    /// <summary>A factor of the width, from 0 at the ribbon's head to 1 at its end.</summary>
    public Curve WidthOverLength = Curve.Line(0, 1, 1, 0);
    public Gradient ColorOverLength = new(Color.White, Color.White with { A = 0 });
    /// <summary>The picture that is drawn along the whole ribbon, with its right side at the head. Without one, the ribbon is plain.</summary>
    public Sprite? Sprite;
    public Blend Blend;

    private readonly Mesh _mesh = new();
    private ParticleSystem? _system;
    private Wake[] _wakes = [];
    private (float Width, Color Tint)[] _looks = [];
    private int _count;
    private bool _isBuilt;

    public override Bounds Bounds => Geometry is not { } mesh ? new(Transform.Position, default) : IsInWorldSpace ? mesh.Bounds : mesh.Bounds.Transform(Transform.World);

    protected internal override bool IsInWorldSpace => _system is { WorldSpace: true };

    protected internal override Mesh? Geometry
    {
        get
        {
            if (!_isBuilt)
                Build();
            return _mesh.VertexCount == 0 ? null : _mesh;
        }
    }

    /// <summary>Removes the ribbons. They grow again from where the particles are.</summary>
    public void Clear()
    {
        foreach (var wake in _wakes)
            wake.Clear();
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

    /// <summary>Exchanges two ribbons, because a particle has taken another's place in the list.</summary>
    internal void Swap(int a, int b)
    {
        if (Math.Max(a, b) < _wakes.Length)
            (_wakes[a], _wakes[b]) = (_wakes[b], _wakes[a]);
    }

    /// <summary>Removes the ribbon at this place of the list, because another particle begins there.</summary>
    internal void Forget(int particle)
    {
        if (particle < _wakes.Length)
            _wakes[particle].Clear();
    }

    internal void Follow(ParticleSystem system, ReadOnlySpan<Particle> particles, double now)
    {
        if (_wakes.Length < particles.Length)
            Grow(particles.Length);
        _count = particles.Length;
        for (var i = 0; i < particles.Length; i++)
        {
            _wakes[i].Follow(particles[i].Position, now, Length);
            _looks[i] = (system.SizeOf(particles[i]) * Width, system.ColorOf(particles[i]));
        }
        MarkStepped();
    }

    private void Grow(int wanted)
    {
        var had = _wakes.Length;
        Array.Resize(ref _wakes, Math.Max(wanted, had * 2));
        Array.Resize(ref _looks, _wakes.Length);
        for (var i = had; i < _wakes.Length; i++)
            _wakes[i] = new();
    }

    private void MarkStepped()
    {
        _isBuilt = false;
        MarkChanged();
    }

    private void Build()
    {
        _isBuilt = true;
        var wakes = _wakes.AsSpan(0, _count);
        var (vertices, indices) = (0, 0);
        foreach (var wake in wakes)
            (vertices, indices) = (vertices + wake.VertexCount, indices + wake.IndexCount);

        var fill = _mesh.Refill(vertices, indices);
        var uv = Sprite == null ? new(0, 0, 1, 1) : Sprite.OuterUv;
        var (vertex, index) = (0, 0);
        for (var i = 0; i < wakes.Length; i++)
            wakes[i].Write(fill, ref vertex, ref index, uv, WidthOverLength, ColorOverLength, _looks[i].Width, _looks[i].Tint);
        if (indices > 0)
            _mesh.SetParts([new(0, indices, Sprite == null ? SharedMaterial?.Properties.Picture ?? Texture.White : Sprite.Texture, Blend)]);
        _mesh.RecalculateBounds();
    }
}
