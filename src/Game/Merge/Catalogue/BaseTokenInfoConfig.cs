namespace Lumora.Merge;

/// <summary>A chain and a level, by which settings name a token.</summary>
public class BaseTokenInfoConfig
{
    [Stored] private TokenType _type;
    [Stored] private int _level;

    public BaseTokenInfoConfig() { }
    public BaseTokenInfoConfig(TokenType type, int level) => (_type, _level) = (type, level);

    public TokenType Type => _type;
    public int Level => _level;
}
