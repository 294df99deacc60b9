using Engine;

namespace Velmoran.UI;

/// <summary>What all texts share: fonts, and the colours, gradients, looks and pictures that markup calls by name.</summary>
public sealed class TextData : SettingsAsset
{
    public const string Path = "Text/TextData";

    private static TextData? _instance;

    public List<Font> Fonts = [];
    public List<MaterialData> Materials = [];
    public List<ColorData> Colors = [];
    public List<GradientData> Gradients = [];
    public List<QuadData> Quads = [];
    public List<TextPreset> Presets = [];

    public static TextData Instance
    {
        get
        {
            if (_instance == null)
                _instance = Resources.Load<TextData>(Path);
            if (_instance == null)
                _instance = new();
            return _instance;
        }
    }

    /// <summary>Pictures by name that are made while the game runs. Those of the asset go before them.</summary>
    public static Dictionary<string, QuadData> RuntimeQuads { get; } = [];

    /// <summary>Adds a picture under a name. The first one under that name stays.</summary>
    public static void AddRuntimeQuad(string name, QuadData quad) => RuntimeQuads.TryAdd(name, quad);
}
