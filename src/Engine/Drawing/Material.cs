using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>The first criterion for the order of drawing inside a camera. Sorting layers and heights come after it.</summary>
public enum RenderQueue { Background, Mask, Content }

/// <summary>Describes how a surface is drawn. One material serves many renderers, and each may override properties for itself.</summary>
public sealed class Material : EngineObject
{
    [Stored] private Shader? _shader;
    [Stored] private RenderQueue _queue = RenderQueue.Content;
    [Stored] private Blend _blend;

    public Material(Shader? shader) => _shader = shader;

    public Material(Material original)
    {
        (Name, _shader, _queue, _blend) = (original.Name, original._shader, original._queue, original._blend);
        Properties.CopyFrom(original.Properties);
    }

    /// <summary>The colour that the property tints with. White when only the shader knows the property, and null when nobody does.</summary>
    public Color? FindTint(int property) =>
        Properties.TryGet(property, out var value, out _) ? value : Shader?.Knows(property) == true ? Color.White : null;

    /// <summary>The material of renderers that have none.</summary>
    internal static Material Default => Painter.Current.DefaultMaterial;

    /// <summary>The shader that draws the surface. Without one, the surface shows its plain texture.</summary>
    public Shader? Shader { get => _shader == null ? null : _shader; set => Set(ref _shader, value); }
    public RenderQueue Queue { get => _queue; set => Set(ref _queue, value); }
    public Blend Blend { get => _blend; set => Set(ref _blend, value); }
    public MaterialProperties Properties { get; } = new();

    /// <summary>
    /// Reads a material: its stored fields and, under "_properties", numbers, lists of up to four, colours as #RRGGBBAA and addresses of textures.
    /// </summary>
    internal static Material Read(AssetFile file)
    {
        var json = file.Json;
        var material = new Material((Shader?)null);
        foreach (var (name, value) in json["_properties"] as JObject ?? [])
            material.Read(file, name, value!);
        json.Remove("_properties");
        file.Fill(material, json);
        return material;
    }

    private void Read(AssetFile file, string name, JToken value)
    {
        var id = Shader.PropertyId(name);
        if (value.Type == JTokenType.String && !((string)value!).StartsWith('#'))
            Properties.SetTexture(id, file.Store.Load<Texture>((string)value!) ?? throw new FormatException($"There is no texture {value}"));
        else if (value.Type == JTokenType.String)
            Properties.SetColor(id, (Color)ShortForms.Read(value, typeof(Color))!);
        else if (value is JArray { Count: <= 4 } list)
            Properties.SetVector(id, new([.. list.Select(ShortForms.Number), .. new float[4 - list.Count]]));
        else
            Properties.SetFloat(id, ShortForms.Number(value));
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Properties.Marks.RaiseChange();
    }
}
