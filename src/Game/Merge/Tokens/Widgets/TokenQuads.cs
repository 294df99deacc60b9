namespace Lumora.Merge;

/// <summary>Lets texts show pictures of tokens: "&lt;q=Pie3&gt;" is the third level of the pies.</summary>
public static class TokenQuads
{
    /// <summary>
    /// Makes the pictures of all tokens that ship with the game available in texts. They are only loaded when a text first shows them.
    /// </summary>
    public static void RegisterCatalogue()
    {
        foreach (var token in TokensConfig.Chains.SelectMany(static chain => chain.Levels))
            if (TokenHelper.ShippedIcon(token.Type, token.Level) is { } sprite)
                Register(token.Type, token.Level, sprite);
    }

    public static string Of(TokenType type, int level) => $"<q={type}{level}>";

    /// <summary>
    /// Returns the markup that shows, within a text, the cleaner that removes tokens of that chain. Empty when there is no such cleaner.
    /// </summary>
    public static string CleanerOf(TokenType target) => TokenHelper.GetCleaner(target) is { } cleaner ? Of(cleaner.Type, cleaner.Level) : "";

    public static void Register(TokenType type, int level, Sprite sprite)
    {
        var name = $"{type}{level}";
        TextData.AddRuntimeQuad(name, new(sprite, name, new(1.8f), new(0, -0.15f, 0)));
    }
}
