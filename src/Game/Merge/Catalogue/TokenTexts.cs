using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The names of chains and tokens, of which most token types have none.</summary>
internal static class TokenTexts
{
    public static string? OfChain(TokenType type) => Find($"Token/{type}");
    /// <summary>What the info panel says in place of the name, or nothing.</summary>
    public static string OfInfoBar(TokenType type) => Find($"InfoBar/{type}") ?? "";
    public static string? OfToken(TokenType type, int level) => Find($"Token/{type}/Level{level}".Replace("_Old", ""));

    // A key without a text comes back itself.
    private static string? Find(string key) => TextLocalization.GetTranslations(key) is { Length: > 0 } text && text != key ? text : null;
}
