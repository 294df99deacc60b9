using System.Numerics;

namespace Engine;

public enum Blend { Normal, Additive, Multiply, Screen }

/// <summary>A run of a mesh's triangles with a picture and blending of its own, such as one attachment of a skeleton.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount, Texture Texture, Blend Blend);

/// <summary>Points, colours and triangles, refilled in place.</summary>
public sealed class Mesh : EngineObject
{
    public int VertexCount => throw new NotImplementedException();

    /// <summary>Set by hand or by <see cref="RecalculateBounds"/>, which each new set of vertices calls.</summary>
    public Bounds Bounds { get; set; }

    public ReadOnlySpan<Vector3> Vertices => throw new NotImplementedException();
    public ReadOnlySpan<Color32> Colors => throw new NotImplementedException();
    public ReadOnlySpan<int> Triangles => throw new NotImplementedException();
    public ReadOnlySpan<Vector2> Uvs(int channel = 0) => throw new NotImplementedException();

    public void Clear() => throw new NotImplementedException();
    public void SetVertices(ReadOnlySpan<Vector3> vertices) => throw new NotImplementedException();
    public void SetColors(ReadOnlySpan<Color32> colors) => throw new NotImplementedException();
    public void SetUvs(ReadOnlySpan<Vector2> uvs, int channel = 0) => throw new NotImplementedException();
    public void SetNormals(ReadOnlySpan<Vector3> normals) => throw new NotImplementedException();
    public void SetTangents(ReadOnlySpan<Vector4> tangents) => throw new NotImplementedException();
    public void SetTriangles(ReadOnlySpan<int> triangles) => throw new NotImplementedException();
    /// <summary>None: the whole mesh takes the renderer's texture.</summary>
    public void SetParts(ReadOnlySpan<MeshPart> parts) => throw new NotImplementedException();
    public void RecalculateBounds() => throw new NotImplementedException();
}
