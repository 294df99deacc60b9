namespace Engine;

/// <summary>Draws the ways that things have come. From the head to the end it grows thinner and fades.</summary>
public abstract class RibbonRenderer : Renderer
{
    /// <summary>Seconds from the head to the end.</summary>
    public float Length = 0.3f;
    /// <summary>A factor of the width, from 0 at the head to 1 at the end.</summary>
    public Curve WidthOverLength = Curve.Line(0, 1, 1, 0);
    public Gradient ColorOverLength = new(Color.White, Color.White with { A = 0 });
    /// <summary>Drawn along the whole length, its right side at the head. Without one, the ribbon is plain.</summary>
    public Sprite? Sprite;
    public Blend Blend;

    private readonly Mesh _mesh = new();
    private readonly MeshPart[] _part = new MeshPart[1];
    private bool _isBuilt;

    private protected RibbonRenderer() { }

    public override Bounds Bounds => Geometry is not { } mesh ? new(Transform.Position, default) : IsInWorldSpace ? mesh.Bounds : mesh.Bounds.Transform(Transform.World);

    protected internal override Mesh? Geometry
    {
        get
        {
            if (!_isBuilt)
                Build();
            return _mesh.VertexCount == 0 ? null : _mesh;
        }
    }

    public abstract void Clear();

    private protected abstract ReadOnlySpan<Ribbon> Ribbons { get; }
    private protected abstract (float Width, Color Tint) LookOf(int ribbon);

    private protected void MarkStepped()
    {
        _isBuilt = false;
        MarkChanged();
    }

    private void Build()
    {
        _isBuilt = true;
        var (vertices, indices) = (0, 0);
        foreach (var ribbon in Ribbons)
            if (ribbon.Count > 1)
                (vertices, indices) = (vertices + ribbon.Count * 2, indices + (ribbon.Count - 1) * 6);

        var fill = _mesh.Refill(vertices, indices);
        var uv = Sprite == null ? new(0, 0, 1, 1) : Sprite.OuterUv;
        var (vertex, index) = (0, 0);
        for (var i = 0; i < Ribbons.Length; i++)
            if (Ribbons[i].Count > 1)
            {
                var (width, tint) = LookOf(i);
                Ribbons[i].Write(fill, ref vertex, ref index, uv, this, width, tint);
            }
        if (vertices > 0)
        {
            _part[0] = new(0, indices, Sprite == null ? DrawnMaterial.Properties.Picture ?? Texture.White : Sprite.Texture, Blend);
            _mesh.SetParts(_part);
        }
        _mesh.RecalculateBounds();
    }
}
