using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Draws one picture among the letters of a text.</summary>
public sealed class Quad
{
    /// <summary>How far pictures lie in front of the letters, so that a wide one is not cut by its neighbours.</summary>
    private const float Lift = 0.1f;

    private static readonly int MainTexture = Shader.PropertyId("_MainTex");

    [Stored] private SceneObject? _sceneObject;
    [Stored] private MeshFilter? _meshFilter;
    [Stored] private MeshRenderer? _meshRenderer;

    private Mesh? _mesh;
    private Vector3[] _vertices = [];
    private Color32[] _colors = [];
    private QuadData? _data;
    private Color32 _color;

    private Quad() { }

    public Quad(SceneObject parent)
    {
        _sceneObject = new("Quad", parent);
        _meshRenderer = _sceneObject.Add<MeshRenderer>();
        _meshFilter = _sceneObject.Get<MeshFilter>();
    }

    /// <summary>The materials of the pictures, one for each texture. They are dropped whenever a text is destroyed.</summary>
    internal static Dictionary<Texture, Material> Materials { get; } = [];

    public MeshRenderer MeshRenderer => _meshRenderer!;

    public Color32 Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            Paint();
        }
    }

    /// <summary>Moves the picture to its character's place. The offset is that of the whole text.</summary>
    public void Rebuild(TextInfo record, Color32 color, Vector3 offset)
    {
        if (_sceneObject == null)
        {
            Log.Error("SceneObject is null");
            return;
        }

        (_color, _data) = (color, record.QuadData);
        _mesh ??= new() { Name = "Quad" };
        _meshFilter!.Mesh = _mesh;
        if (_data?.Sprite is not { } sprite || sprite == null)
        {
            _mesh.Clear();
            return;
        }

        _sceneObject.Name = _data.Name;
        _sceneObject.Transform.LocalPosition = offset + record.Position + _data.Offset * record.Size - new Vector3(0, 0, Lift);
        Place(sprite, _data.Size, record.Size);
        _mesh.SetVertices(_vertices);
        _mesh.SetUvs([.. sprite.Uvs]);
        _mesh.SetTriangles([.. sprite.Triangles]);
        Paint();
        _meshRenderer!.SharedMaterial = MaterialOf(sprite.Texture);
    }

    public void SetVisible(bool visible)
    {
        if (_meshRenderer != null)
            _meshRenderer.Enabled = visible;
    }

    public void Destroy()
    {
        if (_mesh != null)
            _mesh.Destroy();
        if (_sceneObject != null)
            _sceneObject.Destroy();
    }

    // Makes the picture as large as the box allows and centres it there, whatever its own size, pivot and shape are.
    private void Place(Sprite sprite, Vector2 box, float size)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var vertex in sprite.Vertices)
            (min, max) = (Vector2.Min(min, vertex), Vector2.Max(max, vertex));
        var extent = (max - min) * box;
        var longest = Math.Max(extent.X, extent.Y);
        var scale = longest > 0 ? Math.Max(box.X, box.Y) / longest : 0;

        if (_vertices.Length != sprite.Vertices.Count)
            _vertices = new Vector3[sprite.Vertices.Count];
        var middle = (min + max) / 2;
        for (var i = 0; i < _vertices.Length; i++)
            _vertices[i] = new(((sprite.Vertices[i] - middle) * scale + new Vector2(0.5f)) * box * size, 0);
    }

    private void Paint()
    {
        if (_mesh == null || _vertices.Length == 0)
            return;
        if (_colors.Length != _vertices.Length)
            _colors = new Color32[_vertices.Length];
        Array.Fill(_colors, _data is { IsColored: true } ? _color : Color32.White with { A = _color.A });
        _mesh.SetColors(_colors);
    }

    private static Material MaterialOf(Texture texture)
    {
        if (Materials.TryGetValue(texture, out var known) && known != null)
            return known;
        var material = new Material(Shader.Find("Velmoran/Unlit")) { Name = texture.Name };
        material.Properties.SetTexture(MainTexture, texture);
        return Materials[texture] = material;
    }
}
