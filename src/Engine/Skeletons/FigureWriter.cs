using System.Numerics;

namespace Engine;

/// <summary>Collects the triangles of one figure and hands them to its mesh. All figures share its buffers.</summary>
internal sealed class FigureWriter
{
    private Vector3[] _vertices = new Vector3[256];
    private Vector2[] _uvs = new Vector2[256];
    private Color32[] _colors = new Color32[256];
    private int[] _triangles = new int[512];
    private MeshPart[] _parts = new MeshPart[8];
    private int _vertexCount, _indexCount, _partCount;
    private Texture _texture = null!;
    private Blend _blend;
    private Color32 _color;

    public void Write(Skeleton skeleton, Mesh mesh)
    {
        _vertexCount = _indexCount = _partCount = 0;
        skeleton.UpdateLook();
        foreach (var i in skeleton.Shown.Order)
        {
            if (skeleton.AttachmentOf(i) is not { } attachment)
                continue;
            var slot = skeleton.Slots[i];
            var color = skeleton.Color * slot.Color * attachment.Color * (Color)skeleton.Shown.Tints[i];
            if (color.A <= 0)
                continue;
            (_texture, _blend, _color) = (attachment.Sprite.Texture, slot.Data.Blend, color);
            attachment.Write(skeleton, slot.Data, this);
        }
        mesh.SetVertices(_vertices.AsSpan(0, _vertexCount));
        mesh.SetUvs(_uvs.AsSpan(0, _vertexCount));
        mesh.SetColors(_colors.AsSpan(0, _vertexCount));
        mesh.SetTriangles(_triangles.AsSpan(0, _indexCount));
        mesh.SetParts(_parts.AsSpan(0, _partCount));
    }

    /// <summary>Opens the next attachment, whose points follow.</summary>
    public void Begin(int points, int[] triangles)
    {
        Grow(ref _vertices, _vertexCount + points);
        Grow(ref _uvs, _vertexCount + points);
        Grow(ref _colors, _vertexCount + points);
        Grow(ref _triangles, _indexCount + triangles.Length);
        _colors.AsSpan(_vertexCount, points).Fill(_color);
        if (_partCount > 0 && _parts[_partCount - 1] is var last && ReferenceEquals(last.Texture, _texture) && last.Blend == _blend)
        {
            _parts[_partCount - 1] = last with { IndexCount = last.IndexCount + triangles.Length };
        }
        else
        {
            Grow(ref _parts, _partCount + 1);
            _parts[_partCount++] = new(_indexCount, triangles.Length, _texture, _blend);
        }
        foreach (var index in triangles)
            _triangles[_indexCount++] = _vertexCount + index;
    }

    public void Add(Vector2 at, Vector2 uv)
    {
        _uvs[_vertexCount] = uv;
        _vertices[_vertexCount++] = new(at, 0);
    }

    private static void Grow<T>(ref T[] array, int length)
    {
        if (array.Length < length)
            Array.Resize(ref array, Math.Max(length, array.Length * 2));
    }
}
