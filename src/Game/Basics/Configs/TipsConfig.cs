namespace Lumora;

/// <summary>The tips that the player can read while the game loads.</summary>
public sealed class TipsConfig : JsonSingletonConfigAsset<TipsConfig>
{
    [Stored] private List<string> _strings = [];

    /// <summary>Returns the text key of a random tip, or null if there is none.</summary>
    public static string? GetTipKey() => Instance._strings.Random();
}
