namespace Lumora.Merge;

/// <summary>One level of one chain, as rewards and lessons name it.</summary>
public sealed class TokenInfo : BaseTokenInfoConfig
{
    public TokenInfo() { }
    public TokenInfo(TokenType type, int level) : base(type, level) { }

    public string IconKey => IconKeyOf(Type, Level);

    public static string IconKeyOf(TokenType type, int level) => $"Tokens/{type}_{level}";

    public override string ToString() => $"{Type}:{Level}";
}
