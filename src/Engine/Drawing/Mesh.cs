using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The ways in which a surface mixes with what lies below it. Erase takes away where it covers, for stamps into a texture.</summary>
public enum Blend { Normal, Additive, Multiply, Screen, Erase }

/// <summary>A run of a mesh's triangles with a picture and blending of its own, such as one attachment of a skeleton.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount, Texture Texture, Blend Blend);

/// <summary>The arrays of a mesh, which the engine's renderers write directly.</summary>
internal readonly ref struct MeshFill(Span<Vector3> vertices, Span<Color32> colors, Span<Vector2> uvs, Span<Vector2> places, Span<int> triangles)
{
    public readonly Span<Vector3> Vertices = vertices;
    public readonly Span<Color32> Colors = colors;
    public readonly Span<Vector2> Uvs = uvs;
    /// <summary>The place of each vertex on the whole surface, from 0 to 1. It is the mesh's second set of coordinates.</summary>
    public readonly Span<Vector2> Places = places;
    public readonly Span<int> Triangles = triangles;

    /// <summary>Writes a rectangle with its two triangles. When its two corners are swapped, the picture is mirrored.</summary>
    /// <param name="uv">The left, bottom, right and top edge in the texture.</param>
    /// <param name="places">The left, bottom, right and top edge on the whole surface.</param>
    public void SetQuad(int quad, Vector2 from, Vector2 to, Vector4 uv, Color32 color, Vector4 places = default)
    {
        var first = quad * 4;
        (Vertices[first], Vertices[first + 1]) = (new(from, 0), new(from.X, to.Y, 0));
        (Vertices[first + 2], Vertices[first + 3]) = (new(to, 0), new(to.X, from.Y, 0));
        SetCorners(Uvs.Slice(first, 4), uv);
        SetCorners(Places.Slice(first, 4), places);
        Colors.Slice(first, 4).Fill(color);
        ReadOnlySpan<int> corners = [first, first + 1, first + 2, first, first + 2, first + 3];
        corners.CopyTo(Triangles[(quad * 6)..]);
    }

    private static void SetCorners(Span<Vector2> corners, Vector4 edges)
    {
        (corners[0], corners[1]) = (new(edges.X, edges.Y), new(edges.X, edges.W));
        (corners[2], corners[3]) = (new(edges.Z, edges.W), new(edges.Z, edges.Y));
    }
}

/// <summary>The points, colours and triangles of a surface. A mesh is refilled in place, and its arrays only grow.</summary>
public sealed class Mesh : EngineObject
{
    public const int UvChannels = 4;

    /// <summary>The sets of texture coordinates. They lie in the mesh itself, like everything that cameras read for each mesh that moves.</summary>
    [InlineArray(UvChannels)]
    private struct UvSets
    {
        private GrowingArray<Vector2> _first;
    }

    private GrowingArray<Vector3> _vertices;
    private GrowingArray<Color32> _colors;
    private GrowingArray<int> _triangles;
    private GrowingArray<MeshPart> _parts;
    private UvSets _uvs;
    private GrowingArray<Vector3> _normals;
    private GrowingArray<Vector4> _tangents;
    private int _highestIndex = -1;
    private Bounds _bounds;

    /// <summary>The layers whose cameras have drawn this mesh since its last change.</summary>
    internal LayerMarks Marks;

    public int VertexCount => _vertices.Count;

    /// <summary>The box around the mesh. It is calculated with each new set of vertices, and can be set by hand.</summary>
    public Bounds Bounds
    {
        get => _bounds;
        set
        {
            _bounds = value;
            Marks.RaiseChange();
        }
    }

    public ReadOnlySpan<Vector3> Vertices => _vertices.Span;
    public ReadOnlySpan<Color32> Colors => _colors.Span;
    public ReadOnlySpan<int> Triangles => _triangles.Span;
    public ReadOnlySpan<MeshPart> Parts => _parts.Span;
    public ReadOnlySpan<Vector2> Uvs(int channel = 0) => _uvs[channel].Span;

    /// <summary>A reference to <see cref="Bounds"/> that saves a copy, because cameras look at it each time something moves.</summary>
    internal ref readonly Bounds Box => ref _bounds;

    /// <summary>Whether there are triangles, and all vertices that they ask for.</summary>
    internal bool IsDrawable => _triangles.Count > 0 && _highestIndex < _vertices.Count;

    /// <summary>A colour for each vertex, white where none was set.</summary>
    internal ReadOnlySpan<Color32> AllColors => _colors.Fill(_vertices.Count, Color32.White);
    internal ReadOnlySpan<Vector2> AllUvs(int channel) => _uvs[channel].Fill(_vertices.Count, default);
    internal ReadOnlySpan<Vector3> AllNormals => _normals.Fill(_vertices.Count, -Vector3.UnitZ);
    internal ReadOnlySpan<Vector4> AllTangents => _tangents.Fill(_vertices.Count, Vector4.UnitX);

    public void Clear()
    {
        _vertices.Clear();
        _colors.Clear();
        _triangles.Clear();
        _parts.Clear();
        _normals.Clear();
        _tangents.Clear();
        for (var channel = 0; channel < UvChannels; channel++)
            _uvs[channel].Clear();
        _highestIndex = -1;
        Bounds = default;
    }

    public void SetVertices(ReadOnlySpan<Vector3> vertices)
    {
        Set(ref _vertices, vertices);
        RecalculateBounds();
    }

    public void SetColors(ReadOnlySpan<Color32> colors) => Set(ref _colors, colors);
    public void SetUvs(ReadOnlySpan<Vector2> uvs, int channel = 0) => Set(ref _uvs[channel], uvs);
    public void SetNormals(ReadOnlySpan<Vector3> normals) => Set(ref _normals, normals);
    public void SetTangents(ReadOnlySpan<Vector4> tangents) => Set(ref _tangents, tangents);

    public void SetTriangles(ReadOnlySpan<int> triangles)
    {
        var highest = -1;
        foreach (var index in triangles)
        {
            ArgumentOutOfRangeException.ThrowIfNegative(index, nameof(triangles));
            highest = Math.Max(highest, index);
        }
        _highestIndex = highest;
        Set(ref _triangles, triangles);
    }

    /// <summary>Sets the parts that have a texture of their own. Without any, the whole mesh takes the renderer's texture.</summary>
    public void SetParts(ReadOnlySpan<MeshPart> parts) => Set(ref _parts, parts);

    /// <summary>Clears the mesh and returns its arrays to an engine's renderer, which writes all of them and then recalculates the bounds.</summary>
    internal MeshFill Refill(int vertexCount, int indexCount)
    {
        Clear();
        _highestIndex = vertexCount - 1;
        return new(_vertices.Resize(vertexCount), _colors.Resize(vertexCount), _uvs[0].Resize(vertexCount), _uvs[1].Resize(vertexCount), _triangles.Resize(indexCount));
    }

    /// <summary>Gives all vertices the same colour.</summary>
    public void Paint(Color32 color)
    {
        _colors.Resize(_vertices.Count).Fill(color);
        Marks.RaiseChange();
    }

    public void RecalculateBounds()
    {
        var vertices = Vertices;
        if (vertices.IsEmpty)
        {
            Bounds = default;
            return;
        }
        Vector3 min = vertices[0], max = min;
        foreach (var vertex in vertices)
            (min, max) = (Vector3.Min(min, vertex), Vector3.Max(max, vertex));
        Bounds = Bounds.FromMinMax(min, max);
    }

    private void Set<T>(ref GrowingArray<T> array, ReadOnlySpan<T> values)
    {
        values.CopyTo(array.Resize(values.Length));
        Marks.RaiseChange();
    }
}
