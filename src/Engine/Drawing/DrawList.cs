using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The steps in which a camera draws. Sprite masks come first, because they cut whatever the camera draws.</summary>
internal enum DrawStep { SpriteMasks, Background, DepthMasks, Content }

[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    public Vector3 Position;
    public Vector2 Uv;
    public Color32 Color;
    /// <summary>
    /// The number of the texture that the vertex shows, among those of its draw call. With <see cref="DrawList.Slots"/> added, the vertex brightens
    /// what lies below.
    /// </summary>
    public float Slot;
}

/// <summary>The values of a vertex that only few shaders need, in a buffer of their own.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct VertexExtras
{
    public Vector2 Uv1, Uv2, Uv3;
    public Vector3 Normal;
    public Vector4 Tangent;
}

/// <summary>The surfaces that the GPU draws in one call.</summary>
internal struct Batch
{
    public DrawStep Step;
    public Shader Shader;
    public Blend Blend;
    public SpriteMasking Masking;
    /// <summary>The properties for the shader. Null when nothing but pictures was set.</summary>
    public MaterialProperties? Properties;
    public int FirstIndex, IndexCount, FirstTexture, TextureCount;
}

/// <summary>Collects the surfaces of one camera in their order, and joins those that one call can draw.</summary>
internal sealed class DrawList
{
    /// <summary>The number of textures that one call can show. Every GPU that the game supports has as many.</summary>
    public const int Slots = 8;

    /// <summary>
    /// The distance by which depth masks are set back, half a step of height, so that they do not hide what stands exactly as near.
    /// </summary>
    private const float MaskSetback = 0.5f / CameraPicture.HeightSteps;

    private readonly List<MaterialProperties> _merged = [];
    private Vertex[] _vertices = new Vertex[256];
    private VertexExtras[] _extras = [];
    private int[] _indices = new int[512];
    private Batch[] _batches = new Batch[16];
    private Texture[] _textures = new Texture[16];
    private int _vertexCount, _indexCount, _batchCount, _textureCount, _mergedCount;
    private (Material? Material, Texture? Picture, DrawStep Step, SpriteMasking Masking, float Slot) _last;

    /// <summary>Rises with each new content, so that the GPU's buffers are filled only then.</summary>
    public int Version { get; private set; }
    /// <summary>The buffers that the GPU keeps for this list.</summary>
    public object? Buffers;

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _vertexCount);
    public ReadOnlySpan<VertexExtras> Extras => _extras.AsSpan(0, HasExtras ? _vertexCount : 0);
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, _indexCount);
    public ReadOnlySpan<Batch> Batches => _batches.AsSpan(0, _batchCount);
    public ReadOnlySpan<Texture> Textures => _textures.AsSpan(0, _textureCount);
    public bool HasExtras { get; private set; }

    public void Clear()
    {
        Version++;
        _textures.AsSpan(0, _textureCount).Clear();
        _vertexCount = _indexCount = _batchCount = _textureCount = _mergedCount = 0;
        HasExtras = false;
        _last = default;
    }

    public void Add(Mesh mesh, in Matrix4x4 world, DrawStep step, Material material, MaterialProperties? overrides, Texture? picture, SpriteMasking masking, float opacity = 1)
    {
        // A board or a list consists of many surfaces of a kind in a row, which take this short way.
        if (overrides is null && ReferenceEquals(picture, _last.Picture) && ReferenceEquals(material, _last.Material) && step == _last.Step && masking == _last.Masking && mesh.Parts.IsEmpty)
        {
            Append(mesh, world, 0, mesh.VertexCount, mesh.Triangles, _last.Slot, opacity);
            return;
        }

        var shader = material.Shader ?? Shader.Plain;
        var properties = material.Properties;
        var isPlain = properties.IsPlain && overrides is null or { IsPlain: true };
        var isSame = _batchCount > 0 && Joins(step, shader, masking, material, isPlain, overrides);
        // The picture that a renderer sets for itself goes before those of the mesh's parts, then come the renderer's usual picture and the
        // material's.
        var forced = overrides is { Picture: { } set } ? set : null;
        var parts = mesh.Parts;
        if (parts.IsEmpty)
        {
            Open(isSame, step, shader, material.Blend, masking, properties, isPlain, overrides);
            var slot = SlotOf(forced ?? picture ?? properties.Picture ?? Texture.White, material.Blend);
            Append(mesh, world, 0, mesh.VertexCount, mesh.Triangles, slot, opacity);
            _last = overrides is null ? (material, picture, step, masking, slot) : default;
            return;
        }
        foreach (ref readonly var part in parts)
        {
            var triangles = mesh.Triangles.Slice(part.FirstIndex, part.IndexCount);
            if (triangles.IsEmpty)
                continue;
            var (first, last) = (int.MaxValue, 0);
            foreach (var index in triangles)
                (first, last) = (Math.Min(first, index), Math.Max(last, index));
            var blend = part.Blend == Blend.Normal ? material.Blend : part.Blend;
            Open(isSame, step, shader, blend, masking, properties, isPlain, overrides);
            Append(mesh, world, first, last - first + 1, triangles, SlotOf(forced ?? part.Texture, blend), opacity);
            isSame = true;
        }
        _last = default;
    }

    private static Blend Mode(Blend blend) => blend == Blend.Additive ? Blend.Normal : blend;

    private bool Joins(DrawStep step, Shader shader, SpriteMasking masking, Material material, bool isPlain, MaterialProperties? overrides)
    {
        ref var last = ref _batches[_batchCount - 1];
        if (last.Step != step || !ReferenceEquals(last.Shader, shader) || last.Masking != masking)
            return false;
        if (isPlain || last.Properties is null)
            return isPlain && last.Properties is null;
        if (overrides is null or { IsPlain: true })
            return ReferenceEquals(last.Properties, material.Properties) || last.Properties.Joins(material.Properties);
        return last.Properties.Joins(Merge(material.Properties, overrides, keep: false));
    }

    private void Open(bool isSame, DrawStep step, Shader shader, Blend blend, SpriteMasking masking, MaterialProperties properties, bool isPlain, MaterialProperties? overrides)
    {
        if (isSame && _batches[_batchCount - 1].Blend == Mode(blend))
            return;
        Begin(new()
        {
            Step = step,
            Shader = shader,
            Blend = Mode(blend),
            Masking = masking,
            Properties = isPlain ? null : overrides is null or { IsPlain: true } ? properties : Merge(properties, overrides, keep: true),
        });
    }

    private void Begin(in Batch batch)
    {
        if (_batchCount == _batches.Length)
            Array.Resize(ref _batches, _batchCount * 2);
        _batches[_batchCount++] = batch with { FirstIndex = _indexCount, IndexCount = 0, FirstTexture = _textureCount, TextureCount = 0 };
    }

    private void Append(Mesh mesh, in Matrix4x4 world, int first, int count, ReadOnlySpan<int> triangles, float slot, float opacity)
    {
        ref var batch = ref _batches[_batchCount - 1];
        if (_vertexCount + count > _vertices.Length)
            Array.Resize(ref _vertices, Math.Max(_vertexCount + count, _vertices.Length * 2));
        // The vertices of this mesh need no extras, but the GPU reads them for each vertex of the list.
        if (HasExtras && _extras.Length < _vertices.Length)
            Array.Resize(ref _extras, _vertices.Length);
        if (_indexCount + triangles.Length > _indices.Length)
            Array.Resize(ref _indices, Math.Max(_indexCount + triangles.Length, _indices.Length * 2));

        var setback = batch.Step == DrawStep.DepthMasks ? MaskSetback : 0;
        var vertices = _vertices.AsSpan(_vertexCount, count);
        Place(vertices, mesh.Vertices[first..], mesh.AllUvs(0)[first..], mesh.AllColors[first..], world, setback, slot);
        // A mask cuts out the same at any opacity, because what it cuts fades by itself.
        if (opacity < 1 && batch.Step != DrawStep.SpriteMasks)
            foreach (ref var vertex in vertices)
                vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * opacity) };
        if (batch.Shader.UsesExtras)
            AppendExtras(mesh, world, first, count);

        var into = _indices.AsSpan(_indexCount, triangles.Length);
        var offset = _vertexCount - first;
        for (var i = 0; i < into.Length; i++)
            into[i] = triangles[i] + offset;
        _vertexCount += count;
        _indexCount += triangles.Length;
        batch.IndexCount += triangles.Length;
    }

    private static void Place(Span<Vertex> to, ReadOnlySpan<Vector3> points, ReadOnlySpan<Vector2> uvs, ReadOnlySpan<Color32> colors, in Matrix4x4 world, float setback, float slot)
    {
        // Rows in variables of their own stay in registers, which a matrix does not.
        var (x, y, z, w) = (world.X, world.Y, world.Z, world.W);
        w.Z += setback;
        points = points[..to.Length];
        uvs = uvs[..to.Length];
        colors = colors[..to.Length];
        for (var i = 0; i < to.Length; i++)
        {
            ref var vertex = ref to[i];
            vertex.Position = (points[i].X * x + points[i].Y * y + points[i].Z * z + w).AsVector3();
            vertex.Uv = uvs[i];
            vertex.Color = colors[i];
            vertex.Slot = slot;
        }
    }

    private void AppendExtras(Mesh mesh, in Matrix4x4 world, int first, int count)
    {
        HasExtras = true;
        if (_extras.Length < _vertices.Length)
            Array.Resize(ref _extras, _vertices.Length);
        for (var i = 0; i < count; i++)
            _extras[_vertexCount + i] = new()
            {
                Uv1 = mesh.AllUvs(1)[first + i],
                Uv2 = mesh.AllUvs(2)[first + i],
                Uv3 = mesh.AllUvs(3)[first + i],
                Normal = Vector3.TransformNormal(mesh.AllNormals[first + i], world),
                Tangent = mesh.AllTangents[first + i],
            };
    }

    /// <summary>
    /// The number of the texture among those of the last draw call. When that has no room for it, another one of the same kind is begun.
    /// </summary>
    private float SlotOf(Texture picture, Blend blend) => SlotOf(picture) + (blend == Blend.Additive ? Slots : 0);

    private int SlotOf(Texture picture)
    {
        ref var batch = ref _batches[_batchCount - 1];
        for (var slot = 0; slot < batch.TextureCount; slot++)
            if (ReferenceEquals(_textures[batch.FirstTexture + slot], picture))
                return slot;
        if (batch.TextureCount == Slots)
            Begin(batch);
        if (_textureCount == _textures.Length)
            Array.Resize(ref _textures, _textureCount * 2);
        _textures[_textureCount++] = picture;
        return _batches[_batchCount - 1].TextureCount++;
    }

    private MaterialProperties Merge(MaterialProperties properties, MaterialProperties overrides, bool keep)
    {
        if (_mergedCount == _merged.Count)
            _merged.Add(new());
        var merged = _merged[_mergedCount];
        merged.CopyFrom(properties);
        merged.Overlay(overrides);
        _mergedCount += keep ? 1 : 0;
        return merged;
    }
}
