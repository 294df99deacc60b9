namespace Lumora.Heroine;

/// <summary>Withdraws parts of looks: wherever a listed id is used, its replacement appears.</summary>
public sealed class SkinReplacementConfig : JsonSingletonConfigAsset<SkinReplacementConfig>
{
    [Stored] private SerializedDictionary<string, string> _replacements = [];

    public static (bool IsReplaced, string Replacement) GetReplacement(string id) =>
        Instance._replacements.TryGetValue(id, out var replacement) ? (true, replacement) : (false, "");
}
