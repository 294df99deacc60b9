namespace Lumora.House;

/// <summary>Bends the mesh of its object. When the points are read again after a bend, the next bend adds to it.</summary>
[Needs(typeof(MeshFilter))]
public abstract class BentMesh : Component
{
    private Vector3[]? _initPoints;

    public Mesh? Mesh => Get<MeshFilter>()!.Mesh;

    public void ReadPoints() => _initPoints = Mesh?.Vertices.ToArray();

    /// <param name="readPoints">Whether to read the mesh's present points first. Otherwise it bends the points that were read last.</param>
    public void Rebuild(bool readPoints)
    {
        if (readPoints || _initPoints is null)
            ReadPoints();
        if (_initPoints is not { } points || Mesh is not { } mesh)
            return;
        Vector3[] bent = [.. points];
        Bend(bent, mesh.Bounds);
        mesh.SetVertices(bent);
    }

    /// <param name="bounds">The bounds of the mesh before it is bent.</param>
    protected abstract void Bend(Span<Vector3> points, Bounds bounds);

    // An image beside this component has its mesh only when it is switched on, so the mesh is not bent earlier.
    protected override void OnStart()
    {
        if (_initPoints is null)
            Rebuild(readPoints: true);
    }
}
