namespace Lumora.Heroine;

/// <summary>The settings of all parts of looks, by their ids.</summary>
public sealed class SkinConfigs : JsonSingletonConfigAsset<SkinConfigs>
{
    [Stored] private SerializedDictionary<string, SkinConfig> _configs = [];

    public static SkinConfig? GetConfig(string? skin) => !string.IsNullOrEmpty(skin) && Instance._configs.TryGetValue(skin, out var config) ? config : null;
}
