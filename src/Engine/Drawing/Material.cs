using System.Numerics;

namespace Engine;

/// <summary>The order of drawing inside a camera, before sorting layers and heights.</summary>
public enum RenderQueue { Background, Mask, Content }

/// <summary>A vertex and a fragment part in one text file, found by name.</summary>
public sealed class Shader : EngineObject
{
    internal Shader() { }

    public static Shader? Find(string name) => throw new NotImplementedException();

    /// <summary>A number for a property's name, the same for the whole run.</summary>
    public static int PropertyId(string name) => throw new NotImplementedException();
}

/// <summary>Named numbers, colours and textures for a shader.</summary>
public class MaterialProperties
{
    public void SetFloat(int id, float value) => throw new NotImplementedException();
    public void SetInt(int id, int value) => throw new NotImplementedException();
    public void SetVector(int id, Vector4 value) => throw new NotImplementedException();
    public void SetColor(int id, Color value) => throw new NotImplementedException();
    public void SetTexture(int id, Texture? value) => throw new NotImplementedException();
    public float GetFloat(int id) => throw new NotImplementedException();
    public int GetInt(int id) => throw new NotImplementedException();
    public Vector4 GetVector(int id) => throw new NotImplementedException();
    public Color GetColor(int id) => throw new NotImplementedException();
    public Texture? GetTexture(int id) => throw new NotImplementedException();
    public bool Has(int id) => throw new NotImplementedException();
    public void Clear() => throw new NotImplementedException();
}

/// <summary>How a surface is drawn. One material serves many renderers; each may override properties for itself.</summary>
public sealed class Material : EngineObject
{
    public Material(Shader? shader) => Shader = shader;
    public Material(Material original) => throw new NotImplementedException();

    public Shader? Shader { get; set; }
    public RenderQueue Queue { get; set; } = RenderQueue.Content;
    public MaterialProperties Properties { get; } = new();
}
