namespace Engine;

/// <summary>The names of layers, as templates use them. They stand in the file "Layers".</summary>
public sealed class Layers : SettingsAsset
{
    [Stored] private Dictionary<string, int> _numbers = [];

    /// <summary>Null when no layer has this name.</summary>
    public static int? Find(string name) =>
        Resources.Load<Layers>("Layers") is { } layers && layers._numbers.TryGetValue(name, out var number) ? number : null;
}
