namespace Lumora.MiniGames;

/// <summary>The videos that the remote configuration has withdrawn.</summary>
public sealed class TikTokReplacement : JsonSingletonConfigAsset<TikTokReplacement>
{
    [Stored] private List<string> _replacements = [];

    public static bool IsRemoved(string variation) => Instance._replacements.Contains(variation);
}
