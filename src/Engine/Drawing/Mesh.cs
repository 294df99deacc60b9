using System.Numerics;

namespace Engine;

/// <summary>How a surface mixes with what lies below it. Erase takes away where it covers, for stamps into a texture.</summary>
public enum Blend { Normal, Additive, Multiply, Screen, Erase }

/// <summary>A run of a mesh's triangles with a picture and blending of its own, such as one attachment of a skeleton.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount, Texture Texture, Blend Blend);

/// <summary>The arrays of a mesh, to be written directly.</summary>
internal readonly ref struct MeshFill(Span<Vector3> vertices, Span<Color32> colors, Span<Vector2> uvs, Span<Vector2> places, Span<int> triangles)
{
    public readonly Span<Vector3> Vertices = vertices;
    public readonly Span<Color32> Colors = colors;
    public readonly Span<Vector2> Uvs = uvs;
    /// <summary>Where on the whole surface the vertex lies, from 0 to 1: the second set of coordinates.</summary>
    public readonly Span<Vector2> Places = places;
    public readonly Span<int> Triangles = triangles;

    /// <summary>Corners that lie the wrong way round mirror the picture.</summary>
    /// <param name="uv">Left, bottom, right, top.</param>
    /// <param name="places">The same for the part of the whole surface.</param>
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

/// <summary>Points, colours and triangles, refilled in place: its arrays only grow.</summary>
public sealed class Mesh : EngineObject
{
    public const int UvChannels = 4;

    private readonly Vector2[][] _uvs = [[], [], [], []];
    private readonly int[] _uvCounts = new int[UvChannels];
    private Vector3[] _vertices = [], _normals = [];
    private Vector4[] _tangents = [];
    private Color32[] _colors = [];
    private int[] _triangles = [];
    private MeshPart[] _parts = [];
    private int _vertexCount, _colorCount, _normalCount, _tangentCount, _indexCount, _partCount, _highestIndex = -1;
    private Bounds _bounds;

    /// <summary>The layers whose cameras have drawn this mesh since its last change.</summary>
    internal LayerMarks Marks;

    public int VertexCount => _vertexCount;

    /// <summary>Set by hand or by <see cref="RecalculateBounds"/>, which each new set of vertices calls.</summary>
    public Bounds Bounds
    {
        get => _bounds;
        set
        {
            _bounds = value;
            Marks.RaiseChange();
        }
    }

    /// <summary>The same without a copy: cameras look at it each time something moves.</summary>
    internal ref readonly Bounds Box => ref _bounds;

    public ReadOnlySpan<Vector3> Vertices => _vertices.AsSpan(0, _vertexCount);
    public ReadOnlySpan<Color32> Colors => _colors.AsSpan(0, _colorCount);
    public ReadOnlySpan<Vector3> Normals => _normals.AsSpan(0, _normalCount);
    public ReadOnlySpan<Vector4> Tangents => _tangents.AsSpan(0, _tangentCount);
    public ReadOnlySpan<int> Triangles => _triangles.AsSpan(0, _indexCount);
    public ReadOnlySpan<MeshPart> Parts => _parts.AsSpan(0, _partCount);
    public ReadOnlySpan<Vector2> Uvs(int channel = 0) => _uvs[channel].AsSpan(0, _uvCounts[channel]);

    /// <summary>False while vertices are missing that a triangle asks for.</summary>
    internal bool IsDrawable => _indexCount > 0 && _highestIndex < _vertexCount;

    /// <summary>One for each vertex: white where none was set.</summary>
    internal ReadOnlySpan<Color32> AllColors => Padded(ref _colors, _colorCount, Color32.White);
    internal ReadOnlySpan<Vector2> AllUvs(int channel) => Padded(ref _uvs[channel], _uvCounts[channel], default);
    internal ReadOnlySpan<Vector3> AllNormals => Padded(ref _normals, _normalCount, -Vector3.UnitZ);
    internal ReadOnlySpan<Vector4> AllTangents => Padded(ref _tangents, _tangentCount, Vector4.UnitX);

    public void Clear()
    {
        _vertexCount = _colorCount = _normalCount = _tangentCount = _indexCount = _partCount = 0;
        _highestIndex = -1;
        Array.Clear(_uvCounts);
        Array.Clear(_parts);
        Bounds = default;
    }

    public void SetVertices(ReadOnlySpan<Vector3> vertices)
    {
        Fill(ref _vertices, ref _vertexCount, vertices);
        RecalculateBounds();
    }

    public void SetColors(ReadOnlySpan<Color32> colors) => Fill(ref _colors, ref _colorCount, colors);
    public void SetUvs(ReadOnlySpan<Vector2> uvs, int channel = 0) => Fill(ref _uvs[channel], ref _uvCounts[channel], uvs);
    public void SetNormals(ReadOnlySpan<Vector3> normals) => Fill(ref _normals, ref _normalCount, normals);
    public void SetTangents(ReadOnlySpan<Vector4> tangents) => Fill(ref _tangents, ref _tangentCount, tangents);

    public void SetTriangles(ReadOnlySpan<int> triangles)
    {
        _highestIndex = -1;
        foreach (var index in triangles)
        {
            ArgumentOutOfRangeException.ThrowIfNegative(index, nameof(triangles));
            _highestIndex = Math.Max(_highestIndex, index);
        }
        Fill(ref _triangles, ref _indexCount, triangles);
    }

    /// <summary>None: the whole mesh takes the renderer's texture.</summary>
    public void SetParts(ReadOnlySpan<MeshPart> parts) => Fill(ref _parts, ref _partCount, parts);

    /// <summary>For the engine's own renderers. They write everything, then ask for the bounds.</summary>
    internal MeshFill Refill(int vertexCount, int indexCount)
    {
        _normalCount = _tangentCount = _partCount = _uvCounts[2] = _uvCounts[3] = 0;
        _highestIndex = vertexCount - 1;
        return new(Sized(ref _vertices, ref _vertexCount, vertexCount), Sized(ref _colors, ref _colorCount, vertexCount),
            Sized(ref _uvs[0], ref _uvCounts[0], vertexCount), Sized(ref _uvs[1], ref _uvCounts[1], vertexCount), Sized(ref _triangles, ref _indexCount, indexCount));
    }

    /// <summary>The same colour for all.</summary>
    public void Paint(Color32 color)
    {
        Sized(ref _colors, ref _colorCount, _vertexCount).Fill(color);
        Marks.RaiseChange();
    }

    public void RecalculateBounds()
    {
        if (_vertexCount == 0)
        {
            Bounds = default;
            return;
        }
        Vector3 min = _vertices[0], max = min;
        foreach (var vertex in Vertices)
            (min, max) = (Vector3.Min(min, vertex), Vector3.Max(max, vertex));
        Bounds = Bounds.FromMinMax(min, max);
    }

    private void Fill<T>(ref T[] array, ref int count, ReadOnlySpan<T> values)
    {
        values.CopyTo(Sized(ref array, ref count, values.Length));
        Marks.RaiseChange();
    }

    private static Span<T> Sized<T>(ref T[] array, ref int count, int wanted)
    {
        if (array.Length < wanted)
            array = new T[Math.Max(wanted, array.Length * 2)];
        count = wanted;
        return array.AsSpan(0, wanted);
    }

    private ReadOnlySpan<T> Padded<T>(ref T[] array, int count, T value)
    {
        if (count < _vertexCount)
        {
            if (array.Length < _vertexCount)
                Array.Resize(ref array, _vertexCount);
            array.AsSpan(count, _vertexCount - count).Fill(value);
        }
        return array.AsSpan(0, _vertexCount);
    }
}
