namespace Lumora;

/// <summary>What loading screens tell the player meanwhile.</summary>
public sealed class TipsConfig : JsonSingletonConfigAsset<TipsConfig>
{
    [Stored] private List<string> _strings = [];

    /// <summary>The key of a random tip, or nothing when there are none.</summary>
    public static string? GetTipKey() => Instance._strings.Random();
}
