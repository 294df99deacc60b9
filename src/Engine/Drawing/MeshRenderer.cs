/*
 * Keeps an object's mesh in one component for the renderer beside it to read, and marks that
 * renderer as changed when another mesh is set.
 */
namespace Engine;

public sealed class MeshFilter : Component
{
    private Mesh? _mesh;

    public Mesh? Mesh
    {
        get => _mesh == null ? null : _mesh;
        set
        {
            if (ReferenceEquals(_mesh, value))
                return;
            _mesh = value;
            Get<MeshRenderer>()?.MarkChanged();
        }
    }
}

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> on the same object.</summary>
[Needs(typeof(MeshFilter))]
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    /// <summary>
    /// Without a mesh, the bounds collapse to the object's position.
    /// </summary>
    public override Bounds Bounds => Geometry is { } mesh ? mesh.Bounds.Transform(Transform.World) : new(Transform.Position, default);

    /// <summary>
    /// The filter is kept once found, while its mesh is read afresh each time.
    /// </summary>
    protected internal override Mesh? Geometry => (_filter ??= Get<MeshFilter>())?.Mesh;
}
