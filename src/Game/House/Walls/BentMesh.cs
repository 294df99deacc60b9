namespace Lumora.House;

/// <summary>Bends the mesh beside it, always from where its points stand now: bending twice bends more.</summary>
[Needs(typeof(MeshFilter))]
public abstract class BentMesh : Component
{
    private Vector3[]? _initPoints;

    public Mesh? Mesh => Get<MeshFilter>()!.Mesh;

    public void ReadPoints() => _initPoints = Mesh?.Vertices.ToArray();

    /// <param name="readPoints">Otherwise it bends the points that were read last.</param>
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

    /// <param name="bounds">Those of the mesh as it is.</param>
    protected abstract void Bend(Span<Vector3> points, Bounds bounds);

    // Not earlier: an image beside it has its mesh only when it is switched on.
    protected override void OnStart()
    {
        if (_initPoints is null)
            Rebuild(readPoints: true);
    }
}
