namespace Lumora.Merge;

/// <summary>A chain and a level, by which rewards and lessons name a token.</summary>
public sealed class TokenInfo : BaseTokenInfoConfig
{
    public TokenInfo() { }
    public TokenInfo(TokenType type, int level) : base(type, level) { }

    public string IconKey => IconKeyOf(Type, Level);

    public static string IconKeyOf(TokenType type, int level) => $"Tokens/{type}_{level}";

    public override string ToString() => $"{Type}:{Level}";
}
