namespace Lumora.Merge;

/// <summary>Lists of tokens by name, for lessons that must know what a generator gives next.</summary>
public sealed class CustomDropsConfig
{
    [Stored] private SerializedDictionary<string, BaseTokenData[]> _customTaskDrop = [];

    public BaseTokenData[]? GetCustomDrop(string id) => _customTaskDrop.TryGetValue(id, out var drop) ? drop : null;
}
