namespace Lumora.Merge;

/// <summary>Named lists of tokens, for lessons that must know what a generator produces next.</summary>
public sealed class CustomDropsConfig
{
    [Stored] private SerializedDictionary<string, BaseTokenData[]> _customTaskDrop = [];

    public BaseTokenData[]? GetCustomDrop(string id) => _customTaskDrop.TryGetValue(id, out var drop) ? drop : null;
}
