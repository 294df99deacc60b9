namespace Lumora.Heroine;

/// <summary>What each part of a look is, costs and pays, by its id.</summary>
public sealed class SkinConfigs : JsonSingletonConfigAsset<SkinConfigs>
{
    [Stored] private SerializedDictionary<string, SkinConfig> _configs = [];

    public static SkinConfig? GetConfig(string? skin) => !string.IsNullOrEmpty(skin) && Instance._configs.TryGetValue(skin, out var config) ? config : null;
}
