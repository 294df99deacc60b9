using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>Finds the names of chains and tokens in the player's language. Most token types have none.</summary>
internal static class TokenTexts
{
    public static string? OfChain(TokenType type) => Find($"Token/{type}");
    /// <summary>Returns the text that the info panel shows in place of the token's name, or an empty text when there is none.</summary>
    public static string OfInfoBar(TokenType type) => Find($"InfoBar/{type}") ?? "";
    public static string? OfToken(TokenType type, int level) => Find($"Token/{type}/Level{level}".Replace("_Old", ""));

    // The localization returns the key itself when it has no text for it.
    private static string? Find(string key) => TextLocalization.GetTranslations(key) is { Length: > 0 } text && text != key ? text : null;
}
