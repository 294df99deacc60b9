namespace Engine;

/// <summary>The numbers of the layers that templates name, read from the settings file "Layers".</summary>
public sealed class Layers : SettingsAsset
{
    [Stored] private Dictionary<string, int> _numbers = [];

    /// <summary>The number of the layer with this name. Null when there is none.</summary>
    public static int? Find(string name) =>
        Resources.Load<Layers>("Layers") is { } layers && layers._numbers.TryGetValue(name, out var number) ? number : null;
}
