/*
 * Gathers vertices and triangles and writes them to a mesh in one go. Each vertex adds one entry
 * to each of the eight vertex lists, so an index means the same vertex in them all, and triangles
 * name vertices by that index. The lists come from ListPool at the first vertex, triangle or fill,
 * and Dispose hands them back. A caller adds shapes, may then call SetPlaces, and ends with
 * FillMesh; Clear empties the lists for another round without giving them up.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Velmoran.UI;

public readonly record struct Vertex(Vector3 Position, Color32 Color, Vector2 Uv0, Vector2 Uv1, Vector2 Uv2, Vector2 Uv3, Vector3 Normal, Vector4 Tangent);

/// <summary>Collects the vertices of a mesh in lists that all helpers share.</summary>
public sealed class VertexHelper : IDisposable
{
    private const int MostVertices = 65000;

    private static readonly Vector4 DefaultTangent = new(1, 0, 0, -1);
    private static readonly Vector3 DefaultNormal = new(0, 0, -1);

    private List<Vector3> _positions = null!, _normals = null!;
    private List<Color32> _colors = null!;
    private List<Vector2> _uv0S = null!, _uv1S = null!, _uv2S = null!, _uv3S = null!;
    private List<Vector4> _tangents = null!;
    private List<int> _indices = null!;
    /// <summary>
    /// True while the lists are borrowed. The list fields are null before the first loan and stale
    /// after Dispose, so this flag has to be checked, not the fields.
    /// </summary>
    private bool _listsInitialized;

    public int VertexCount => _listsInitialized ? _positions.Count : 0;

    public void AddVert(Vector3 position, Color32 color, Vector2 uv0, Vector2 uv1, Vector2 uv2, Vector2 uv3, Vector3 normal, Vector4 tangent)
    {
        BorrowLists();
        _positions.Add(position);
        _colors.Add(color);
        _uv0S.Add(uv0);
        _uv1S.Add(uv1);
        _uv2S.Add(uv2);
        _uv3S.Add(uv3);
        _normals.Add(normal);
        _tangents.Add(tangent);
    }

    public void AddVert(Vector3 position, Color32 color, Vector2 uv0, Vector2 uv1, Vector3 normal, Vector4 tangent) =>
        AddVert(position, color, uv0, uv1, default, default, normal, tangent);

    /// <summary>
    /// The second to fourth texture coordinates become zero, and the normal points along negative
    /// Z.
    /// </summary>
    public void AddVert(Vector3 position, Color32 color, Vector2 uv0) => AddVert(position, color, uv0, default, DefaultNormal, DefaultTangent);

    public void AddVert(Vertex vertex) =>
        AddVert(vertex.Position, vertex.Color, vertex.Uv0, vertex.Uv1, vertex.Uv2, vertex.Uv3, vertex.Normal, vertex.Tangent);

    public void AddTriangle(int idx0, int idx1, int idx2)
    {
        BorrowLists();
        _indices.Add(idx0);
        _indices.Add(idx1);
        _indices.Add(idx2);
    }

    /// <summary>
    /// From (0, 0) to (2, 1) the corners run (0, 0), (0, 1), (2, 1), (2, 0). The texture corners
    /// run the same way, so each one matches its position.
    /// </summary>
    public void AddQuad(Vector2 posMin, Vector2 posMax, Color32 color, Vector2 uvMin, Vector2 uvMax) => AddQuad(
        [new(posMin, 0), new(posMin.X, posMax.Y, 0), new(posMax, 0), new(posMax.X, posMin.Y, 0)], color,
        [new(uvMin, 0), new(uvMin.X, uvMax.Y, 0), new(uvMax, 0), new(uvMax.X, uvMin.Y, 0)]);

    /// <param name="quadPositions">The four corners, in their order around the quad.</param>
    public void AddQuad(ReadOnlySpan<Vector3> quadPositions, Color32 color, ReadOnlySpan<Vector3> quadUVs)
    {
        // Read before the vertices are added, as it is the index of the first corner. With 4
        // vertices present the triangles are 4, 5, 6 and 6, 7, 4, which share a diagonal.
        var start = VertexCount;
        for (var i = 0; i < 4; i++)
            AddVert(quadPositions[i], color, new(quadUVs[i].X, quadUVs[i].Y));
        AddTriangle(start, start + 1, start + 2);
        AddTriangle(start + 2, start + 3, start);
    }

    /// <summary>Tells each vertex where on the whole surface it lies, from 0 to 1, for materials that draw across it.</summary>
    public void SetPlaces(Vector2 size)
    {
        // Positions are taken as measured from the middle: for a size of (200, 100), (-100, 50)
        // becomes (0, 1). This overwrites the second texture coordinates, and vertices added later
        // keep their own.
        for (var i = 0; i < VertexCount; i++)
            _uv1S[i] = new Vector2(_positions[i].X, _positions[i].Y) / size + new Vector2(0.5f);
    }

    public void Clear()
    {
        if (!_listsInitialized)
            return;
        _positions.Clear();
        _colors.Clear();
        _uv0S.Clear();
        _uv1S.Clear();
        _uv2S.Clear();
        _uv3S.Clear();
        _normals.Clear();
        _tangents.Clear();
        _indices.Clear();
    }

    public void FillMesh(Mesh mesh, Bounds bounds)
    {
        mesh.Clear();
        // A helper without a loan would otherwise read null or returned lists here.
        BorrowLists();
        // Exactly 65000 vertices still pass. The mesh has already been emptied when this throws.
        if (_positions.Count > MostVertices)
            throw new ArgumentException("Mesh can not have more than 65000 vertices");
        mesh.SetVertices(CollectionsMarshal.AsSpan(_positions));
        mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        mesh.SetUvs(CollectionsMarshal.AsSpan(_uv0S));
        mesh.SetUvs(CollectionsMarshal.AsSpan(_uv1S), 1);
        mesh.SetUvs(CollectionsMarshal.AsSpan(_uv2S), 2);
        mesh.SetUvs(CollectionsMarshal.AsSpan(_uv3S), 3);
        mesh.SetNormals(CollectionsMarshal.AsSpan(_normals));
        mesh.SetTangents(CollectionsMarshal.AsSpan(_tangents));
        mesh.SetTriangles(CollectionsMarshal.AsSpan(_indices));
        mesh.Bounds = bounds;
    }

    public void Dispose()
    {
        if (!_listsInitialized)
            return;
        // From here on VertexCount is 0, a second Dispose does nothing, and the next vertex
        // borrows lists again.
        _listsInitialized = false;
        ListPool<Vector3>.Release(_positions);
        ListPool<Color32>.Release(_colors);
        ListPool<Vector2>.Release(_uv0S);
        ListPool<Vector2>.Release(_uv1S);
        ListPool<Vector2>.Release(_uv2S);
        ListPool<Vector2>.Release(_uv3S);
        ListPool<Vector3>.Release(_normals);
        ListPool<Vector4>.Release(_tangents);
        ListPool<int>.Release(_indices);
    }

    private void BorrowLists()
    {
        if (_listsInitialized)
            return;
        _listsInitialized = true;
        _positions = ListPool<Vector3>.Get();
        _colors = ListPool<Color32>.Get();
        _uv0S = ListPool<Vector2>.Get();
        _uv1S = ListPool<Vector2>.Get();
        _uv2S = ListPool<Vector2>.Get();
        _uv3S = ListPool<Vector2>.Get();
        _normals = ListPool<Vector3>.Get();
        _tangents = ListPool<Vector4>.Get();
        _indices = ListPool<int>.Get();
    }
}
