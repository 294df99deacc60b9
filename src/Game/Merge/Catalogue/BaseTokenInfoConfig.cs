namespace Lumora.Merge;

/// <summary>One level of one chain, as settings name it.</summary>
public class BaseTokenInfoConfig
{
    [Stored] private TokenType _type;
    [Stored] private int _level;

    public BaseTokenInfoConfig() { }
    public BaseTokenInfoConfig(TokenType type, int level) => (_type, _level) = (type, level);

    public TokenType Type => _type;
    public int Level => _level;
}
